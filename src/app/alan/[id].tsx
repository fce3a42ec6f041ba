export { default } from '@/spaces/SpaceHomeScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
