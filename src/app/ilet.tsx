export { default } from '@/chat/tools/screens/Ilet';
export { ErrorBoundary } from '@/shell/errorBoundary';
