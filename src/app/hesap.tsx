export { default } from '@/onboarding/screens/HesapAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
