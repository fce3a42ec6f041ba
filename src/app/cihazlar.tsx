export { default } from '@/onboarding/screens/Cihazlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
