export { default } from '@/account/screens/Bildir';
export { ErrorBoundary } from '@/shell/errorBoundary';
