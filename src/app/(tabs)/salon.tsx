export { default } from '@/restaurant/tables/SalonTab';
export { ErrorBoundary } from '@/ui/errorBoundary';
