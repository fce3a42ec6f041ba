export { default } from '@/business/stock/StockDetail';
export { ErrorBoundary } from '@/ui/errorBoundary';
