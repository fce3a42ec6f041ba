export { default } from '@/community/search/EtiketEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
