export { default } from '@/community/screens/YeniGonderi';
export { ErrorBoundary } from '@/shell/errorBoundary';
