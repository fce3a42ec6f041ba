export { default } from '@/community/screens/ToplulukBildirimleri';
export { ErrorBoundary } from '@/shell/errorBoundary';
