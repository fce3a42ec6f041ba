export { default } from '@/account/reports/Bildir';
export { ErrorBoundary } from '@/ui/errorBoundary';
