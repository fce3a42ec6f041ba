export { default } from '@/account/screens/BildirimIzni';
export { ErrorBoundary } from '@/shell/errorBoundary';
