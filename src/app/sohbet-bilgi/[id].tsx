export { default } from '@/chat/info/SohbetBilgi';
export { ErrorBoundary } from '@/ui/errorBoundary';
