export { default } from '@/community/screens/IsletmeSayfasi';
export { ErrorBoundary } from '@/ui/errorBoundary';
