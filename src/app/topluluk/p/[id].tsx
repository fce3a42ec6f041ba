export { default } from '@/community/screens/GonderiEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
