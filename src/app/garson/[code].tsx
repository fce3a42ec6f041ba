export { default } from '@/business/restaurant/screens/TableScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
