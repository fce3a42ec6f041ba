export { default } from '@/account/Bildir';
export { ErrorBoundary } from '@/ui/errorBoundary';
