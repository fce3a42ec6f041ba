export { default } from '@/community/profile/TakipIstekleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
