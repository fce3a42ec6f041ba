export { default } from '@/chat/search/MesajAra';
export { ErrorBoundary } from '@/ui/errorBoundary';
