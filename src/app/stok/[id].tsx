export { default } from '@/business/operations/screens/StokDetay';
export { ErrorBoundary } from '@/shell/errorBoundary';
