export { default } from '@/community/screens/SarkiSec';
export { ErrorBoundary } from '@/ui/errorBoundary';
