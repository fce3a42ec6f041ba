export { default } from '@/business/requests/Talepler';
export { ErrorBoundary } from '@/ui/errorBoundary';
