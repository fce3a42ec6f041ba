export { default } from '@/account/Bildirimler';
export { ErrorBoundary } from '@/ui/errorBoundary';
