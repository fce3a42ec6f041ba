export { default } from '@/chat/tools/screens/Mesajlar';
export { ErrorBoundary } from '@/shell/errorBoundary';
