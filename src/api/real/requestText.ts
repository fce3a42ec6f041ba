import { cut } from '../cut';

/** A trimmed and shortened search text. */
export const searchText = (text: string | undefined, length: number): string => cut((text ?? '').trim(), length);

export const withoutAt = (username: string): string => username.replace(/^@/, '');

/** Some requests name the branch in their path, because their body or form has no place for it. */
export const withBranch = (path: string, branch: number | null): string =>
  branch === null ? path : `${path}?branch=${branch}`;

export const conversationPath = (id: number): string => `/chat/conversations/${id}`;
export const messagePath = (id: number, message: number): string => `${conversationPath(id)}/messages/${message}`;
