export { default } from '@/business/customers/Musteri';
export { ErrorBoundary } from '@/ui/errorBoundary';
