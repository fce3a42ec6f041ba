export { default } from '@/business/reports/ValueReportScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
