export { default } from '@/chat/kio/KioScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
