export { default } from '@/onboarding/screens/YolIsletme';
export { ErrorBoundary } from '@/shell/errorBoundary';
