export { ErrorBoundary } from '@/ui/errorBoundary';
export { default } from '@/watch/WatchScreen';
