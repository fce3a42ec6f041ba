export { default } from '@/account/screens/BildirimSesleri';
export { ErrorBoundary } from '@/shell/errorBoundary';
