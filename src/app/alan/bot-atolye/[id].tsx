export { default } from '@/spaces/BotWorkshop';
export { ErrorBoundary } from '@/ui/errorBoundary';
