export { default } from '@/chat/saved/Kaydedilenler';
export { ErrorBoundary } from '@/ui/errorBoundary';
