export { default } from '@/account/BildirimSesleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
