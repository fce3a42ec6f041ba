export { default } from '@/community/compose/YeniGonderi';
export { ErrorBoundary } from '@/ui/errorBoundary';
