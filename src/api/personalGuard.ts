import type { Api } from './api';
import { ApiError } from './errors';
import { isPromise } from './sessionGuard';

const PERSONAL_FORBIDDEN = 'personal_account_forbidden';

/** The operations that only businesses have. */
const BUSINESS_METHODS = [
  'branches',
  'summary',
  'notifications',
  'readNotification',
  'readAllNotifications',
  'platformTenants',
  'supportSearch',
  'setSupportArchived',
  'reportsToday',
  'salesReport',
  'topItems',
  'zReports',
  'zReport',
  'stock',
  'stockItem',
  'stockCount',
  'stockMove',
  'searchProducts',
  'materialRequests',
  'materialRequest',
  'createMaterialRequest',
  'transitionMaterialRequest',
  'commentMaterialRequest',
  'tableCalls',
  'ackTableCall',
  'closeTableCall',
  'staffToday',
  'inbox',
  'campaigns',
  'toggleCampaign',
  'loyaltyCustomer',
  'cardSearch',
  'shareCard',
] as const satisfies readonly (keyof Api)[];

const closedToPersonal: ReadonlySet<PropertyKey> = new Set(BUSINESS_METHODS);

const personalForbiddenError = (): ApiError =>
  new ApiError('Bu bölüm kişisel hesaplarda kullanılamaz.', 403, PERSONAL_FORBIDDEN);

const isRefusal = (error: unknown): boolean => error instanceof ApiError && error.status === 403;

type Operation = (...args: unknown[]) => unknown;

/**
 * Wraps a client: business operations fail at once for a personal account. `onRefused` is called when the server
 * refuses anything, because the user may have got another role.
 */
export function withPersonalGuard<Client extends object>(
  client: Client,
  isPersonal: () => boolean,
  onRefused?: () => void,
): Client {
  const guarded = new Map<PropertyKey, Operation>();

  const guard =
    (name: PropertyKey, operation: Operation): Operation =>
    (...args) => {
      if (closedToPersonal.has(name) && isPersonal()) return Promise.reject(personalForbiddenError());
      const result = operation.apply(client, args);
      if (!onRefused || !isPromise(result)) return result;
      return result.catch((error) => {
        if (isRefusal(error)) onRefused();
        throw error;
      });
    };

  return new Proxy(client, {
    get(_, name) {
      const value: unknown = Reflect.get(client, name);
      if (typeof value !== 'function') return value;
      let operation = guarded.get(name);
      if (!operation) {
        operation = guard(name, value as Operation);
        guarded.set(name, operation);
      }
      return operation;
    },
  });
}
