export { default } from '@/community/screens/ProfilEkrani';
export { ErrorBoundary } from '@/shell/errorBoundary';
