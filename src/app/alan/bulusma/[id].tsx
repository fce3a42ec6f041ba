export { default } from '@/spaces/EventScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
