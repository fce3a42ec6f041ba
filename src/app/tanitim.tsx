export { default } from '@/opening/screens/Tanitim';
export { ErrorBoundary } from '@/shell/errorBoundary';
