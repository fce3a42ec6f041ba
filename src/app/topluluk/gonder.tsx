export { default } from '@/community/post/GonderiPaylas';
export { ErrorBoundary } from '@/ui/errorBoundary';
