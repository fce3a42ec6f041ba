export { default } from '@/chat/tools/screens/Gorsel';
export { ErrorBoundary } from '@/shell/errorBoundary';
