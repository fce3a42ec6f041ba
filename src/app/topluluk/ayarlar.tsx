export { default } from '@/community/settings/ToplulukAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
