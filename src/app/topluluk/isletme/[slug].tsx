export { default } from '@/community/screens/IsletmeSayfasi';
export { ErrorBoundary } from '@/shell/errorBoundary';
