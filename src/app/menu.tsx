export { default } from '@/business/restaurant/screens/MenuScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
