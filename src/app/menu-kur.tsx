export { default } from '@/restaurant/menu/MenuImportScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
