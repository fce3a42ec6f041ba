export { default } from '@/account/BildirimIzni';
export { ErrorBoundary } from '@/ui/errorBoundary';
