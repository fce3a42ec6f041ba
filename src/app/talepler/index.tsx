export { default } from '@/business/operations/screens/Talepler';
export { ErrorBoundary } from '@/shell/errorBoundary';
