export { default } from '@/spaces/bots/BotWorkshop';
export { ErrorBoundary } from '@/ui/errorBoundary';
