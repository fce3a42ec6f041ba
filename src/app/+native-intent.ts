export { redirectSystemPath } from '@/shell/appLinks';
