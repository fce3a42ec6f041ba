export { AttachSheet } from './AttachSheet';
export type { AttachKey } from './attachChoices';
export { CardSheet } from './CardSheet';

export { PollSheet } from './PollSheet';
export { ScheduleSheet, type ScheduleSheetProps } from './ScheduleSheet';
