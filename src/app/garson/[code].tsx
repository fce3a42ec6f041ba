export { default } from '@/restaurant/order/TableScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
