export { default } from '@/community/screens/Taslaklar';
export { ErrorBoundary } from '@/shell/errorBoundary';
