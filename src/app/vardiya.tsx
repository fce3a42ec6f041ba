export { default } from '@/business/operations/screens/Vardiya';
export { ErrorBoundary } from '@/shell/errorBoundary';
