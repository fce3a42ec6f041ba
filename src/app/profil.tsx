export { default } from '@/account/Profil';
export { ErrorBoundary } from '@/ui/errorBoundary';
