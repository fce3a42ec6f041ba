export { default } from '@/chat/tools/screens/Gorenler';
export { ErrorBoundary } from '@/shell/errorBoundary';
