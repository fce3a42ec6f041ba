export { default } from '@/account/screens/Bildirimler';
export { ErrorBoundary } from '@/shell/errorBoundary';
