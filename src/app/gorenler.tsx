export { default } from '@/chat/info/Gorenler';
export { ErrorBoundary } from '@/ui/errorBoundary';
