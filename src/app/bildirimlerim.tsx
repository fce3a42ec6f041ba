export { default } from '@/account/Bildirimlerim';
export { ErrorBoundary } from '@/ui/errorBoundary';
