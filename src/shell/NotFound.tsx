import { Redirect } from 'expo-router';

/** An address that is no screen of the app leads home. */
export default function NotFound() {
  return <Redirect href="/" />;
}
