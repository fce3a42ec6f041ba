export { ErrorBoundary, layoutSettings as unstable_settings } from '@/shell/errorBoundary';
export { RootLayout as default } from '@/shell/RootLayout';
