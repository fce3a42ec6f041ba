export { default } from '@/business/operations/screens/Kampanyalar';
export { ErrorBoundary } from '@/shell/errorBoundary';
