export { ErrorBoundary } from '@/shell/errorBoundary';
export { default } from '@/spaces/screens/BotWorkshop';
