export { default } from '@/community/screens/EtiketEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
