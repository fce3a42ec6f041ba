export { default } from '@/account/AyarlarTab';
export { ErrorBoundary } from '@/ui/errorBoundary';
