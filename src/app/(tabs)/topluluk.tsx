export { default } from '@/community/feed/ToplulukTab';
export { ErrorBoundary } from '@/ui/errorBoundary';
