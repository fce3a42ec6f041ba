export { default } from '@/account/screens/BildirimAyarlari';
export { ErrorBoundary } from '@/shell/errorBoundary';
