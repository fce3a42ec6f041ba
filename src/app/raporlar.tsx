export { default } from '@/business/home/screens/Raporlar';
export { ErrorBoundary } from '@/shell/errorBoundary';
