export { default } from '@/onboarding/screens/Karsilama';
export { ErrorBoundary } from '@/ui/errorBoundary';
