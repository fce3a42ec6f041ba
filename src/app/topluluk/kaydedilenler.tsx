export { default } from '@/community/feed/KaydedilenGonderiler';
export { ErrorBoundary } from '@/ui/errorBoundary';
