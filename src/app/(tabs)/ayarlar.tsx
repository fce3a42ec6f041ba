export { default } from '@/account/settings/AyarlarTab';
export { ErrorBoundary } from '@/ui/errorBoundary';
