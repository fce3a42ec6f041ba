export { default } from '@/account/screens/Rozetlerim';
export { ErrorBoundary } from '@/shell/errorBoundary';
