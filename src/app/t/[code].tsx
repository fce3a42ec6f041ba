export { default } from '@/spaces/InviteScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
