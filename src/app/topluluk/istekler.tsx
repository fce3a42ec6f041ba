export { default } from '@/community/screens/TakipIstekleri';
export { ErrorBoundary } from '@/ui/errorBoundary';
