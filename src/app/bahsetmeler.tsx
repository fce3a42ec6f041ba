export { default } from '@/chat/tools/screens/Bahsetmeler';
export { ErrorBoundary } from '@/shell/errorBoundary';
