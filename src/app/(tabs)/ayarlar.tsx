export { default } from '@/account/screens/AyarlarTab';
export { ErrorBoundary } from '@/shell/errorBoundary';
