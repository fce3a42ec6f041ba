export { default } from '@/opening/Tanitim';
export { ErrorBoundary } from '@/ui/errorBoundary';
