export { default } from '@/onboarding/screens/Sunucu';
export { ErrorBoundary } from '@/ui/errorBoundary';
