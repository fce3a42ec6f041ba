export { default } from '@/onboarding/screens/HesapSil';
export { ErrorBoundary } from '@/ui/errorBoundary';
