export { default } from '@/chat/media/SohbetMedya';
export { ErrorBoundary } from '@/ui/errorBoundary';
