export { default } from '@/community/compose/SarkiSec';
export { ErrorBoundary } from '@/ui/errorBoundary';
