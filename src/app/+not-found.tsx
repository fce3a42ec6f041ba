export { ErrorBoundary } from '@/shell/errorBoundary';
export { default } from '@/shell/NotFound';
