export { default } from '@/opening/usage/Kullanim';
export { ErrorBoundary } from '@/ui/errorBoundary';
