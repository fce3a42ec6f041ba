export { default } from '@/chat/people/YeniGrup';
export { ErrorBoundary } from '@/ui/errorBoundary';
