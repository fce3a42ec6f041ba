export { default } from '@/business/staff/Vardiya';
export { ErrorBoundary } from '@/ui/errorBoundary';
