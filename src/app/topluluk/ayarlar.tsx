export { default } from '@/community/screens/ToplulukAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
