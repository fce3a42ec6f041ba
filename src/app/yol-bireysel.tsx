export { default } from '@/onboarding/screens/YolBireysel';
export { ErrorBoundary } from '@/shell/errorBoundary';
