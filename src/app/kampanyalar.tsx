export { default } from '@/business/customers/Kampanyalar';
export { ErrorBoundary } from '@/ui/errorBoundary';
