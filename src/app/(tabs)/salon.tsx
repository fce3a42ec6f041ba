export { default } from '@/business/restaurant/screens/SalonTab';
export { ErrorBoundary } from '@/shell/errorBoundary';
