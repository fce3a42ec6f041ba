/**
 * For `placeholderData`: keeps the last answer while new data load, but never across tenants. The query key must end
 * with the tenant.
 */
export const keepWithinTenant =
  (tenant: number | null) =>
  <Answer>(previous: Answer | undefined, query?: { queryKey: readonly unknown[] }): Answer | undefined =>
    query?.queryKey.at(-1) === tenant ? previous : undefined;
