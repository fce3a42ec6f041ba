export { default } from '@/account/access/Cihazlar';
export { ErrorBoundary } from '@/ui/errorBoundary';
