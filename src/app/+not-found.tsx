export { default } from '@/shell/NotFound';
export { ErrorBoundary } from '@/ui/errorBoundary';
