/**
 * For `placeholderData`: the last answer stays while another choice loads, but one business's figures never stand in
 * the screens of the next. For keys that end in the tenant.
 */
export const keepWithinTenant =
  (tenant: number | null) =>
  <Answer>(previous: Answer | undefined, query?: { queryKey: readonly unknown[] }): Answer | undefined =>
    query?.queryKey.at(-1) === tenant ? previous : undefined;
