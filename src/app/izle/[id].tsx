export { ErrorBoundary } from '@/shell/errorBoundary';
export { default } from '@/watch/screens/WatchScreen';
