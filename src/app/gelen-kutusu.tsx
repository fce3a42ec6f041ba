export { default } from '@/business/home/screens/GelenKutusu';
export { ErrorBoundary } from '@/shell/errorBoundary';
