export { AttachSheet, type AttachSheetProps } from './AttachSheet';
export type { AttachKey } from './attachChoices';
export { CardSheet, type CardSheetProps } from './CardSheet';
export { Choice, type ChoiceProps, Toggle, type ToggleProps } from './formControls';
export { PollSheet, type PollSheetProps } from './PollSheet';
export { ScheduleSheet, type ScheduleSheetProps } from './ScheduleSheet';
