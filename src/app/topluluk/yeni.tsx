export { default } from '@/community/screens/YeniGonderi';
export { ErrorBoundary } from '@/ui/errorBoundary';
