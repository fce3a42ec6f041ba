export { default } from '@/chat/tools/screens/Zamanlanmis';
export { ErrorBoundary } from '@/shell/errorBoundary';
