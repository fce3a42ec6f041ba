export { default } from '@/business/operations/screens/Stok';
export { ErrorBoundary } from '@/shell/errorBoundary';
