export { default } from '@/spaces/home/RoomsScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
