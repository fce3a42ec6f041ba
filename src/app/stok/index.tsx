export { default } from '@/business/stock/StockList';
export { ErrorBoundary } from '@/ui/errorBoundary';
