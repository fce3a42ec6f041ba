export { default } from '@/chat/scheduled/Zamanlanmis';
export { ErrorBoundary } from '@/ui/errorBoundary';
