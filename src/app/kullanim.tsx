export { default } from '@/opening/Kullanim';
export { ErrorBoundary } from '@/ui/errorBoundary';
