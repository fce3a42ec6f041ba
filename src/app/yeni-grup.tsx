export { default } from '@/chat/tools/screens/YeniGrup';
export { ErrorBoundary } from '@/shell/errorBoundary';
