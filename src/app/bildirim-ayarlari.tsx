export { default } from '@/account/BildirimAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
