export { default } from '@/spaces/home/InviteScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
