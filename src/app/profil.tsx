export { default } from '@/account/profile/Profil';
export { ErrorBoundary } from '@/ui/errorBoundary';
