export { default } from '@/account/reports/Bildirimlerim';
export { ErrorBoundary } from '@/ui/errorBoundary';
