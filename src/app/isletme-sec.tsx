export { default } from '@/business/home/IsletmeSec';
export { ErrorBoundary } from '@/ui/errorBoundary';
