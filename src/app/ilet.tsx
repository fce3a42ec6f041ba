export { default } from '@/chat/forward/Ilet';
export { ErrorBoundary } from '@/ui/errorBoundary';
