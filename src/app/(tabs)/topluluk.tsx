export { default } from '@/community/screens/ToplulukTab';
export { ErrorBoundary } from '@/ui/errorBoundary';
