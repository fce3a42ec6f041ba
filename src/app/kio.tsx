export { default } from '@/chat/thread/screens/KioScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
