export { default } from '@/spaces/RoomsScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
