export { default } from '@/restaurant/kitchen/KitchenScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
