export { default } from '@/business/restaurant/screens/GarsonCagrilari';
export { ErrorBoundary } from '@/shell/errorBoundary';
