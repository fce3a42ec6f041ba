export { default } from '@/onboarding/screens/Cihazlar';
export { ErrorBoundary } from '@/shell/errorBoundary';
