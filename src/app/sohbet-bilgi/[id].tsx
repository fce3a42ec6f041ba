export { default } from '@/chat/tools/screens/SohbetBilgi';
export { ErrorBoundary } from '@/shell/errorBoundary';
