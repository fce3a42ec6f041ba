export { default } from '@/business/operations/screens/YeniTalep';
export { ErrorBoundary } from '@/shell/errorBoundary';
