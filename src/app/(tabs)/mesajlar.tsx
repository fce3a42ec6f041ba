export { default } from '@/chat/inbox/Mesajlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
