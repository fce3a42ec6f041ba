export { default } from '@/business/stock/Stok';
export { ErrorBoundary } from '@/ui/errorBoundary';
