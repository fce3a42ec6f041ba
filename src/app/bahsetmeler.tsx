export { default } from '@/chat/search/Bahsetmeler';
export { ErrorBoundary } from '@/ui/errorBoundary';
