export { default } from '@/community/screens/AciklamaDuzenle';
export { ErrorBoundary } from '@/ui/errorBoundary';
