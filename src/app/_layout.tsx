export { RootLayout as default } from '@/shell/RootLayout';
export { ErrorBoundary, layoutSettings as unstable_settings } from '@/ui/errorBoundary';
