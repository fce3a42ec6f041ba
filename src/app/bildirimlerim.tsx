export { default } from '@/account/screens/Bildirimlerim';
export { ErrorBoundary } from '@/shell/errorBoundary';
