export { default } from '@/community/screens/GonderiPaylas';
export { ErrorBoundary } from '@/ui/errorBoundary';
