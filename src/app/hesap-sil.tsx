export { default } from '@/onboarding/screens/HesapSil';
export { ErrorBoundary } from '@/shell/errorBoundary';
