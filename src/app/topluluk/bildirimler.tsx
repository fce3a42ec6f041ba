export { default } from '@/community/notifications/ToplulukBildirimleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
