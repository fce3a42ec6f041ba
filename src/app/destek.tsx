export { default } from '@/account/screens/Destek';
export { ErrorBoundary } from '@/shell/errorBoundary';
