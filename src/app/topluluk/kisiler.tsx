export { default } from '@/community/screens/Kisiler';
export { ErrorBoundary } from '@/shell/errorBoundary';
