export { default } from '@/business/requests/TalepDetay';
export { ErrorBoundary } from '@/ui/errorBoundary';
