export { default } from '@/business/requests/YeniTalep';
export { ErrorBoundary } from '@/ui/errorBoundary';
