export { default } from '@/account/notifications/BildirimSesleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
