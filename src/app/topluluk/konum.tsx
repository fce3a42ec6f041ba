export { default } from '@/community/places/KonumSec';
export { ErrorBoundary } from '@/ui/errorBoundary';
