export { default } from '@/chat/thread/Sohbet';
export { ErrorBoundary } from '@/ui/errorBoundary';
