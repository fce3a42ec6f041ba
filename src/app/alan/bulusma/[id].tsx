export { default } from '@/spaces/event/EventScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
