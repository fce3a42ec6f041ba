export { default } from '@/business/home/Islemler';
export { ErrorBoundary } from '@/ui/errorBoundary';
