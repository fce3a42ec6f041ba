export { ErrorBoundary } from '@/shell/errorBoundary';
export { RootLayout as default } from '@/shell/RootLayout';
