export { default } from '@/community/screens/ProfilEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
