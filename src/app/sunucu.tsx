export { default } from '@/onboarding/screens/Sunucu';
export { ErrorBoundary } from '@/shell/errorBoundary';
