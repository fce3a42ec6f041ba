export { default } from '@/community/profile/Kisiler';
export { ErrorBoundary } from '@/ui/errorBoundary';
