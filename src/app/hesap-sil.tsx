export { default } from '@/account/access/HesapSil';
export { ErrorBoundary } from '@/ui/errorBoundary';
