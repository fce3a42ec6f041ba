export { default } from '@/community/screens/TakipIstekleri';
export { ErrorBoundary } from '@/shell/errorBoundary';
