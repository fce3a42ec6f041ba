export { default } from '@/community/screens/Kisiler';
export { ErrorBoundary } from '@/ui/errorBoundary';
