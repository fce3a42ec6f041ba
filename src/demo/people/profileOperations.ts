import type { ProfileOperations, UsernameCheck } from '@/api/records/people';
import { isReservedUsername } from '../accounts/registrationRules';
import { invalid, pause } from '../answering';
import { demoState } from '../demoState';
import type { MockApi } from '../MockApi';

function checkUsername(username: string): UsernameCheck {
  if (username.length < 3) return { username, ok: false, message: 'En az 3 karakter' };
  if (isReservedUsername(username)) return { username, ok: false, message: 'Bu kullanıcı adı alınmış' };
  return { username, ok: true, message: 'Kullanılabilir' };
}

export const profileOperations = (mock: MockApi): ProfileOperations => {
  const decorated = () => mock.d(mock.identity.decorate(mock.prof));
  return {
    profile: async () => decorated(),
    updateProfile: async ({ display_name, nick_only, ...others }) => {
      await pause(200);
      mock.identity.applyIdentity(mock.prof, { display_name, nick_only });
      Object.assign(mock.prof, others);
      return decorated();
    },
    setUsername: async (username) => {
      await pause(250);
      if (isReservedUsername(username)) throw invalid('Bu kullanıcı adı alınmış.', 'username');
      Object.assign(mock.prof, { username, confirmed: true });
      if (demoState.personal) demoState.personal.username = username;
      return decorated();
    },
    uploadAvatar: async (uri) => {
      mock.prof.avatar = uri;
      return decorated();
    },
    deleteAvatar: async () => {
      mock.prof.avatar = null;
      return decorated();
    },
    checkUsername: (username) => mock.d(checkUsername(username)),
    signupUsernameCheck: (username) => mock.d(checkUsername(username)),
    myBadges: async () => mock.d(mock.identity.myBadges()),
    setMyBadges: async (choice) => {
      await pause(250);
      return mock.d(mock.identity.setMyBadges(choice));
    },
  };
};
