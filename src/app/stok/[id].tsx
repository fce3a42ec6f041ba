export { default } from '@/business/stock/StokDetay';
export { ErrorBoundary } from '@/ui/errorBoundary';
