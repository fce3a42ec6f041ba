export { default } from '@/chat/tools/screens/MesajAra';
export { ErrorBoundary } from '@/shell/errorBoundary';
