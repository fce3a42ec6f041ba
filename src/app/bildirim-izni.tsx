export { default } from '@/account/notifications/BildirimIzni';
export { ErrorBoundary } from '@/ui/errorBoundary';
