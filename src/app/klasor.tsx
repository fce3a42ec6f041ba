export { default } from '@/chat/folders/Klasor';
export { ErrorBoundary } from '@/ui/errorBoundary';
