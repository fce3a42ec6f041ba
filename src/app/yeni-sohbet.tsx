export { default } from '@/chat/tools/screens/YeniSohbet';
export { ErrorBoundary } from '@/shell/errorBoundary';
