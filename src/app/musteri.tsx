export { default } from '@/business/operations/screens/Musteri';
export { ErrorBoundary } from '@/shell/errorBoundary';
