export { default } from '@/restaurant/menu/MenuScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
