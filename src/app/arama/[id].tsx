export { default } from '@/calls/CallScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
