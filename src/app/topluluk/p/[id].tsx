export { default } from '@/community/post/GonderiEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
