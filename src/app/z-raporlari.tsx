export { default } from '@/business/home/screens/ZRaporlari';
export { ErrorBoundary } from '@/shell/errorBoundary';
