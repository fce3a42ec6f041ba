type Id = number | null;

export interface TablePlace {
  tenant: Id;
  branch: Id;
  code: string;
}

/** Cache key of the tables of a branch, shared by every screen that shows them. */
export const waiterTablesKey = (tenant: Id, branch: Id) => ['waiter-tables', tenant, branch] as const;

/** One table with its lines. */
export const waiterTableKey = (tenant: Id, branch: Id, code: string) => ['waiter-table', tenant, branch, code] as const;

/** What a waiter may sell in the branch. */
export const waiterCatalogKey = (tenant: Id, branch: Id) => ['waiter-catalog', tenant, branch] as const;
