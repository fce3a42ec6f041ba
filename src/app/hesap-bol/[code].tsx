export { default } from '@/business/restaurant/screens/SplitScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
