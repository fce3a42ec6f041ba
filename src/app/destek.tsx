export { default } from '@/account/support/Destek';
export { ErrorBoundary } from '@/ui/errorBoundary';
