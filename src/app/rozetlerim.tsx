export { default } from '@/account/Rozetlerim';
export { ErrorBoundary } from '@/ui/errorBoundary';
