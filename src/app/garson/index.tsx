export { default } from '@/business/restaurant/screens/WaiterHome';
export { ErrorBoundary } from '@/shell/errorBoundary';
