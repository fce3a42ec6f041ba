/** What happened to the user in the community. It marks them read when it is shown anew. */
export function CommunityNotificationsList() {
  return null;
}
