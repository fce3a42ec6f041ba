export { default } from '@/community/screens/KaydedilenGonderiler';
export { ErrorBoundary } from '@/shell/errorBoundary';
