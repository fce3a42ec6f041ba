export { default } from '@/restaurant/order/WaiterTable';
export { ErrorBoundary } from '@/ui/errorBoundary';
