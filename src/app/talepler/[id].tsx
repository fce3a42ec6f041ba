export { default } from '@/business/operations/screens/TalepDetay';
export { ErrorBoundary } from '@/shell/errorBoundary';
