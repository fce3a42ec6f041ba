export { default } from '@/chat/tools/screens/Istekler';
export { ErrorBoundary } from '@/shell/errorBoundary';
