export { default } from '@/onboarding/screens/Giris';
export { ErrorBoundary } from '@/ui/errorBoundary';
