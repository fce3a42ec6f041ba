export { default } from '@/business/reports/ZDetailScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
