export { default } from '@/community/screens/Taslaklar';
export { ErrorBoundary } from '@/ui/errorBoundary';
