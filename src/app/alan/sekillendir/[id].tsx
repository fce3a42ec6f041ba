export { default } from '@/spaces/ShapeRoom';
export { ErrorBoundary } from '@/ui/errorBoundary';
