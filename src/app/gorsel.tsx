export { default } from '@/chat/media/Gorsel';
export { ErrorBoundary } from '@/ui/errorBoundary';
