export { default } from '@/business/reports/ZRaporlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
