export { default } from '@/onboarding/screens/YolBireysel';
export { ErrorBoundary } from '@/ui/errorBoundary';
