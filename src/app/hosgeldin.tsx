export { default } from '@/onboarding/screens/Hosgeldin';
export { ErrorBoundary } from '@/ui/errorBoundary';
