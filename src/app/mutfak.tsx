export { default } from '@/business/restaurant/screens/KitchenScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
