export { default } from '@/business/restaurant/screens/MenuImportScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
