export { default } from '@/spaces/BotStoreScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
