export { default } from '@/business/home/screens/IsletmeSec';
export { ErrorBoundary } from '@/shell/errorBoundary';
