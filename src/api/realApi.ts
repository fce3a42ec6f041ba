import type { Api } from './api';
import { RealCommunityApi, RealSpacesApi } from './communityApi';
import { type ApiError, Http } from './httpClient';
import { pushOperations, signInOperations } from './real/account';
import {
  assistantOperations,
  businessHomeOperations,
  floorOperations,
  materialRequestOperations,
  notificationSettingsOperations,
  reportsOperations,
  stockOperations,
} from './real/business';
import { callOperations, groupCallOperations, watchOperations } from './real/calls';
import { chatCoreOperations, realtimeOperations } from './real/chat';
import { chatExtraOperations } from './real/chatExtras';
import { fileOperations } from './real/files';
import { peopleOperations, profileOperations, reportOperations, supportOperations } from './real/people';
import { restaurantOperations } from './real/restaurant';

export interface RealApiOptions {
  /** The server's address in its normalised form. */
  server: string;
  appVersion: string;
  getToken: () => string | null;
  /** The tenant that a platform owner has opened. */
  getTenantOverride?: () => number | null;
  /** Told of errors that concern the whole session, before the caller sees them. */
  onAuthError?: (error: ApiError) => void;
  onLineBack?: () => void;
}

export const apiBase = (server: string): string => `${server.replace(/\/+$/, '')}/api/mobile/v1`;

type Operations = Omit<Api, 'mode' | 'community' | 'spaces'>;

const allOperations = (http: Http, getToken: () => string | null): Operations => ({
  ...signInOperations(http),
  ...pushOperations(http),
  ...businessHomeOperations(http),
  ...chatCoreOperations(http),
  ...realtimeOperations(http),
  ...chatExtraOperations(http),
  ...peopleOperations(http),
  ...reportOperations(http),
  ...profileOperations(http),
  ...supportOperations(http),
  ...callOperations(http),
  ...groupCallOperations(http),
  ...watchOperations(http),
  ...reportsOperations(http),
  ...stockOperations(http),
  ...materialRequestOperations(http),
  ...floorOperations(http),
  ...assistantOperations(http),
  ...restaurantOperations(http),
  ...notificationSettingsOperations(http),
  ...fileOperations(http, getToken),
});

/** Carries the operations as its own members, so that the class below has them without repeating each. */
const WithOperations = class {
  constructor(operations: Operations) {
    Object.assign(this, operations);
  }
} as new (
  operations: Operations,
) => Operations;

/** The client of a real server: every operation is one request, nothing is kept or repeated here. */
export class RealApi extends WithOperations implements Api {
  readonly mode = 'real';
  readonly http: Http;
  readonly community: RealCommunityApi;
  readonly spaces: RealSpacesApi;

  constructor({ server, appVersion, getToken, getTenantOverride, onAuthError, onLineBack }: RealApiOptions) {
    const http = new Http({
      baseUrl: apiBase(server),
      getToken,
      onAuthError,
      onLineBack,
      extraHeaders: () => {
        const tenant = getTenantOverride?.() ?? null;
        return {
          'X-Mirelo-App-Version': appVersion,
          ...(tenant === null ? {} : { 'X-Mirelo-Tenant': String(tenant) }),
        };
      },
    });
    super(allOperations(http, getToken));
    this.http = http;
    this.community = new RealCommunityApi(http);
    this.spaces = new RealSpacesApi(http);
  }
}
