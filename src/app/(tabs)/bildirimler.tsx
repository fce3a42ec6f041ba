export { default } from '@/account/notifications/Bildirimler';
export { ErrorBoundary } from '@/ui/errorBoundary';
