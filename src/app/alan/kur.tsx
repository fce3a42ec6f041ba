export { default } from '@/spaces/setup/SpaceSetup';
export { ErrorBoundary } from '@/ui/errorBoundary';
