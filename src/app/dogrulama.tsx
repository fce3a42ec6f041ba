export { default } from '@/onboarding/screens/Dogrulama';
export { ErrorBoundary } from '@/ui/errorBoundary';
