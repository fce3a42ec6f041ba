export { default } from '@/spaces/home/SpaceHomeScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
