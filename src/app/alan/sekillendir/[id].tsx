export { default } from '@/spaces/designer/ShapeRoom';
export { ErrorBoundary } from '@/ui/errorBoundary';
