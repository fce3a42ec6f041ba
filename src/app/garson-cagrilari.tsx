export { default } from '@/restaurant/tables/GarsonCagrilari';
export { ErrorBoundary } from '@/ui/errorBoundary';
