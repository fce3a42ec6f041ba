export { default } from '@/business/home/screens/Bugun';
export { ErrorBoundary } from '@/shell/errorBoundary';
