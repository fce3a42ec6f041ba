export { default } from '@/community/profile/ProfilEkrani';
export { ErrorBoundary } from '@/ui/errorBoundary';
