import { Redirect } from 'expo-router';

/** Redirects unknown addresses to the home screen. */
export default function NotFound() {
  return <Redirect href="/" />;
}
