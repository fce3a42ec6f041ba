export { default } from '@/opening/screens/Kullanim';
export { ErrorBoundary } from '@/shell/errorBoundary';
