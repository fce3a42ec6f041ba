export { default } from '@/spaces/room/RoomScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
