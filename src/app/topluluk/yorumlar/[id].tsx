export { default } from '@/community/comments/Yorumlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
