export { default } from '@/business/operations/screens/VardiyaNotu';
export { ErrorBoundary } from '@/shell/errorBoundary';
