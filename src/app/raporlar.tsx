export { default } from '@/business/reports/Raporlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
