export { default } from '@/chat/people/Kisi';
export { ErrorBoundary } from '@/ui/errorBoundary';
