type Id = number | null;

/** Cache key of the tables of a branch, shared by every screen that shows them. */
export const waiterTablesKey = (tenant: Id, branch: Id) => ['waiter-tables', tenant, branch] as const;
