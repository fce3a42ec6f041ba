export { default } from '@/chat/tools/screens/SohbetMedya';
export { ErrorBoundary } from '@/shell/errorBoundary';
