export { default } from '@/community/screens/Ara';
export { ErrorBoundary } from '@/ui/errorBoundary';
