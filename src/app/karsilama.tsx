export { default } from '@/onboarding/screens/Karsilama';
export { ErrorBoundary } from '@/shell/errorBoundary';
