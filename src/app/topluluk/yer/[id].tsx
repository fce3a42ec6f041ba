export { default } from '@/community/screens/KonumEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
