export { default } from '@/calls/screens/GroupCallScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
