export { default } from '@/account/Destek';
export { ErrorBoundary } from '@/ui/errorBoundary';
