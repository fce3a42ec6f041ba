export { default } from '@/restaurant/split/SplitScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
