export { default } from '@/chat/people/YeniSohbet';
export { ErrorBoundary } from '@/ui/errorBoundary';
