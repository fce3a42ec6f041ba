export { default } from '@/community/search/Ara';
export { ErrorBoundary } from '@/ui/errorBoundary';
