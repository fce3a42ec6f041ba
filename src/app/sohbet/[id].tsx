export { default } from '@/chat/thread/screens/Sohbet';
export { ErrorBoundary } from '@/shell/errorBoundary';
