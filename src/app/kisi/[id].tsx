export { default } from '@/chat/tools/screens/Kisi';
export { ErrorBoundary } from '@/shell/errorBoundary';
