export { default } from '@/onboarding/screens/Kayit';
export { ErrorBoundary } from '@/ui/errorBoundary';
