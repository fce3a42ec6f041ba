export { default } from '@/business/home/Bugun';
export { ErrorBoundary } from '@/ui/errorBoundary';
