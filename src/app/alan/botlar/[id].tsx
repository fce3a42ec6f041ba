export { default } from '@/spaces/bots/BotStoreScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
