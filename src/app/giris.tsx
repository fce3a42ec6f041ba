export { default } from '@/onboarding/screens/Giris';
export { ErrorBoundary } from '@/shell/errorBoundary';
