export { default } from '@/community/compose/AciklamaDuzenle';
export { ErrorBoundary } from '@/ui/errorBoundary';
