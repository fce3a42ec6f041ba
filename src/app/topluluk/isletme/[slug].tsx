export { default } from '@/community/page/IsletmeSayfasi';
export { ErrorBoundary } from '@/ui/errorBoundary';
