export { default } from '@/onboarding/screens/YolIsletme';
export { ErrorBoundary } from '@/ui/errorBoundary';
