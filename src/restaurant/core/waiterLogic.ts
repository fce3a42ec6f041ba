/** The rules of waiter mode, which every screen of the restaurant shares. */

export { qtyText, toCents } from './amounts';
export { type SplitAssignments, type SplitUnit, splitByItems, splitEqual, splitUnits } from './billShares';
export {
  addToCart,
  type CartLine,
  cartCount,
  cartQtyByProduct,
  cartTotal,
  type NewLine,
  toOrderLines,
} from './cartRules';
export { expandHalves, menuOf, usualToCart, voiceToCart, type WaiterMenu } from './catalogRules';
export { defaultOptions, type GroupsOf, missingGroup, toggleOption, unitPrice } from './optionRules';
export { ALERT_MIN, type TableAlert, type TableAlertKind, tableAlerts } from './tableAlerts';
export { tableCode } from './tableCode';
export { TABLE_STATUS, tableStatus } from './tableStatus';
export { cartKey, useWaiterCarts } from './waiterCarts';
export { waiterCatalogKey, waiterTableKey, waiterTablesKey } from './waiterKeys';
export { useWaiterCatalog, useWaiterPlace, useWaiterTable } from './waiterQueries';
