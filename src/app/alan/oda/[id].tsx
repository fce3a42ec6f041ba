export { default } from '@/spaces/RoomScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
