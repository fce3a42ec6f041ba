export { default } from '@/community/screens/KonumEkrani';
export { ErrorBoundary } from '@/shell/errorBoundary';
