export { default } from '@/account/badges/Rozetlerim';
export { ErrorBoundary } from '@/ui/errorBoundary';
