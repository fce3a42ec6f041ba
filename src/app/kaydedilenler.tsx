export { default } from '@/chat/tools/screens/Kaydedilenler';
export { ErrorBoundary } from '@/shell/errorBoundary';
