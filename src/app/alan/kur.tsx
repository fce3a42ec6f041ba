export { default } from '@/spaces/SpaceSetup';
export { ErrorBoundary } from '@/ui/errorBoundary';
