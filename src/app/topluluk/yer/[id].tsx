export { default } from '@/community/places/KonumEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
