export { default } from '@/account/screens/Profil';
export { ErrorBoundary } from '@/shell/errorBoundary';
