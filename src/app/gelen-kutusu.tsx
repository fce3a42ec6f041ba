export { default } from '@/business/home/GelenKutusu';
export { ErrorBoundary } from '@/ui/errorBoundary';
