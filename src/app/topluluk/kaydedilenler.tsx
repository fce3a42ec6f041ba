export { default } from '@/community/screens/KaydedilenGonderiler';
export { ErrorBoundary } from '@/ui/errorBoundary';
