export { default } from '@/business/home/screens/ValueReportScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
