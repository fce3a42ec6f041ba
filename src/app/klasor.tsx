export { default } from '@/chat/tools/screens/Klasor';
export { ErrorBoundary } from '@/shell/errorBoundary';
