export { default } from '@/community/screens/ToplulukBildirimleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
