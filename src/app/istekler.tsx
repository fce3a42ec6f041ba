export { default } from '@/chat/inbox/Istekler';
export { ErrorBoundary } from '@/ui/errorBoundary';
