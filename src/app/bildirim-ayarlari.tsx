export { default } from '@/account/notifications/BildirimAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
