export { default } from '@/community/screens/KonumSec';
export { ErrorBoundary } from '@/ui/errorBoundary';
