export { default } from '@/restaurant/tables/WaiterHome';
export { ErrorBoundary } from '@/ui/errorBoundary';
