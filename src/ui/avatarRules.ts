export type AvatarKind = 'person' | 'group' | 'announce' | 'branch' | 'support';

const PALETTE = [
  '#7c4dff',
  '#d946ef',
  '#0ea5e9',
  '#10b981',
  '#f59e0b',
  '#ef4444',
  '#6366f1',
  '#14b8a6',
  '#ec4899',
  '#84cc16',
] as const;

/** The same text always gets the same colour. */
export function avatarColor(seed: string): string {
  let hash = 0;
  for (let i = 0; i < seed.length; i++) hash = (Math.imul(hash, 31) + seed.charCodeAt(i)) | 0;
  return PALETTE[Math.abs(hash) % PALETTE.length]!;
}

/** The avatar that stands for a conversation of this kind. */
export function avatarKindFor(conversationKind: string): AvatarKind {
  switch (conversationKind) {
    case 'group':
    case 'group_x':
      return 'group';
    case 'announce':
    case 'branch':
    case 'support':
      return conversationKind;
    default:
      return 'person';
  }
}
