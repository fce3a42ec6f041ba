export { default } from '@/business/home/screens/ZDetailScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
