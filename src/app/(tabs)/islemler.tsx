export { default } from '@/business/home/screens/Islemler';
export { ErrorBoundary } from '@/shell/errorBoundary';
