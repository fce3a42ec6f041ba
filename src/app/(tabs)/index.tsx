export { default } from '@/business/home/Home';
export { ErrorBoundary } from '@/ui/errorBoundary';
