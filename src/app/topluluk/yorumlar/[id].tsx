export { default } from '@/community/screens/Yorumlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
