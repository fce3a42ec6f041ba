export { default } from '@/community/compose/Taslaklar';
export { ErrorBoundary } from '@/ui/errorBoundary';
