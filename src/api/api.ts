import type { AssistantOperations } from './records/assistant';
import type { BusinessHomeOperations, NotificationSettingsOperations, ReportsOperations } from './records/business';
import type { CallOperations, GroupCallOperations } from './records/calls';
import type { ChatCoreOperations, ChatExtraOperations, RealtimeOperations } from './records/chat';
import type { CommunityApi } from './records/community';
import type { FloorOperations, MaterialRequestOperations, StockOperations } from './records/operations';
import type { PeopleOperations, ProfileOperations, ReportOperations, SupportOperations } from './records/people';
import type { RestaurantOperations } from './records/restaurant';
import type { PushOperations, SignInOperations } from './records/session';
import type { SpacesApi } from './records/spaces';
import type { WatchOperations } from './records/watch';

/** Address and headers of a file. The token is only sent to the own server. */
export interface FileSource {
  uri: string;
  headers: Record<string, string>;
}

export interface FileOperations {
  fileSource(path: string | null | undefined): FileSource | null;
  /** The address that declines a call, with "{id}" left for the native side to fill in; null without a server. */
  declineUrlTemplate(): string | null;
}

/** The interface of the back end: a server or the demo. */
export interface Api
  extends SignInOperations,
    PushOperations,
    BusinessHomeOperations,
    ChatCoreOperations,
    RealtimeOperations,
    ChatExtraOperations,
    PeopleOperations,
    ReportOperations,
    ProfileOperations,
    SupportOperations,
    CallOperations,
    GroupCallOperations,
    WatchOperations,
    ReportsOperations,
    StockOperations,
    MaterialRequestOperations,
    FloorOperations,
    AssistantOperations,
    RestaurantOperations,
    NotificationSettingsOperations,
    FileOperations {
  readonly mode: 'real' | 'mock';
  readonly community: CommunityApi;
  readonly spaces: SpacesApi;
}
