export { default } from '@/calls/GroupCallScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
