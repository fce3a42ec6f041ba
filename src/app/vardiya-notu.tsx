export { default } from '@/business/staff/VardiyaNotu';
export { ErrorBoundary } from '@/ui/errorBoundary';
