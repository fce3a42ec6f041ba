/*
 * Handles people, contact requests, blocks, reports, profiles and support conversations over HTTP.
 * Names typed by a user go through withoutAt before they are searched, checked or saved, so these
 * steps treat the same input alike. Reports take one of two routes, JSON or multipart, depending
 * on whether images are attached, and both end in the same reader.
 */
import type { Http } from '../httpClient';
import type { UploadProgress } from '../records/chat';
import { asNumber, done, field, list, whole } from '../records/core';
import {
  chatProfile,
  myBadges,
  myReport,
  myReportsPage,
  type PeopleOperations,
  type ProfileOperations,
  peopleSearch,
  person,
  type ReportCreated,
  type ReportInput,
  type ReportOperations,
  reportCreated,
  reportMeta,
  requestAnswer,
  requestList,
  type SupportOperations,
  supportSearchResult,
  teamPerson,
  usernameCheck,
} from '../records/people';
import { withoutAt } from './requestText';

export const peopleOperations = (http: Http): PeopleOperations => ({
  team: () => field(list(teamPerson), http.get('/chat/team'), 'people'),
  searchPeople: (text) => whole(peopleSearch, http.get('/chat/people', { q: withoutAt(text) })),
  person: (user) => field(person, http.get(`/chat/people/${user}`), 'person'),
  // Resolves to a bare conversation id, as createGroup and openSupport do. The details have to be
  // loaded separately.
  openDirect: (user) => field(asNumber, http.post('/chat/direct', { user_id: user }), 'id'),
  createGroup: (name, members) => field(asNumber, http.post('/chat/groups', { name, members }), 'id'),
  requests: () => whole(requestList, http.get('/chat/requests')),
  // An empty message becomes undefined and is not sent as an empty string.
  sendRequest: (user, message) =>
    whole(requestAnswer, http.post('/chat/requests', { user_id: user, message: message || undefined })),
  // The id comes from 'conversation_id' here, not from 'id' as in openDirect.
  acceptRequest: (request) => field(asNumber, http.post(`/chat/requests/${request}/accept`), 'conversation_id'),
  // Blocking replaces declining: one request goes to either /block or /decline, never to both.
  declineRequest: (request, block) => done(http.post(`/chat/requests/${request}/${block ? 'block' : 'decline'}`)),
  withdrawRequest: (request) => done(http.delete(`/chat/requests/${request}`)),
  block: (user) => done(http.post('/chat/blocks', { user_id: user })),
  unblock: (user) => done(http.delete(`/chat/blocks/${user}`)),
});

function createReport(http: Http, input: ReportInput, onProgress?: UploadProgress): Promise<ReportCreated> {
  // Images are split off first so that they do not end up in the JSON body.
  const { images, ...report } = input;
  // A missing list and an empty one both take this route, which has a 30 second limit and makes no
  // use of onProgress.
  if (!images?.length) return whole(reportCreated, http.post('/chat/reports', report, { timeoutMs: 30_000 }));
  // Renamed for the form: ids 4 and 9 go out under 'message_ids[]'. With no ids the field is left
  // out altogether.
  const { message_ids: messages, ...fields } = report;
  return whole(
    reportCreated,
    http.multipart(
      '/chat/reports',
      images.map((file) => ({ field: 'images[]', file })),
      messages?.length ? { ...fields, 'message_ids[]': messages } : fields,
      onProgress,
    ),
  );
}

export const reportOperations = (http: Http): ReportOperations => ({
  // Posts to the same address as createReport but ignores the content of the answer, so use the
  // other when the created report is needed.
  report: (input) => done(http.post('/chat/reports', input)),
  reportMeta: () => whole(reportMeta, http.get('/chat/reports/meta')),
  createReport: (input, onProgress) => createReport(http, input, onProgress),
  myReports: (before) => whole(myReportsPage, http.get('/chat/reports', { before })),
  myReport: (report) => field(myReport, http.get(`/chat/reports/${report}`), 'report'),
});

/**
 * Types other than png and webp get the jpg name, so 'image/heic' gives 'profil.jpg'. The match is
 * case-sensitive.
 */
const avatarName = (type: string) =>
  type.includes('png') ? 'profil.png' : type.includes('webp') ? 'profil.webp' : 'profil.jpg';

export const profileOperations = (http: Http): ProfileOperations => ({
  profile: () => field(chatProfile, http.get('/chat/profile'), 'profile'),
  updateProfile: (changes) => field(chatProfile, http.patch('/chat/profile', changes), 'profile'),
  myBadges: () => whole(myBadges, http.get('/chat/profile/badges')),
  setMyBadges: (input) => whole(myBadges, http.put('/chat/profile/badges', input)),
  // Checks under /auth with an 8 second limit, while checkUsername asks under the profile address.
  // Both share one answer reader.
  signupUsernameCheck: (username) =>
    whole(usernameCheck, http.get('/auth/username-check', { u: withoutAt(username) }, { timeoutMs: 8_000 })),
  checkUsername: (username) =>
    whole(usernameCheck, http.get('/chat/profile/username-check', { u: withoutAt(username) })),
  setUsername: (username) =>
    field(chatProfile, http.post('/chat/profile/username', { username: withoutAt(username) }), 'profile'),
  // Sends no extra fields and no progress callback, and answers with the updated profile, as
  // deleteAvatar does.
  uploadAvatar: (uri, type) =>
    field(
      chatProfile,
      http.upload('/chat/profile/avatar', { uri, name: avatarName(type), type }, {}, undefined, 'photo'),
      'profile',
    ),
  deleteAvatar: () => field(chatProfile, http.delete('/chat/profile/avatar'), 'profile'),
});

export const supportOperations = (http: Http): SupportOperations => ({
  openSupport: (user) => field(asNumber, http.post('/chat/support', { user_id: user }), 'id'),
  supportSearch: (q) => field(list(supportSearchResult), http.get('/chat/support/search', { q }), 'results'),
  // One address serves both directions: true archives the conversation and false brings it back.
  setSupportArchived: (conversation, archived) =>
    done(http.post(`/chat/conversations/${conversation}/support-status`, { archived })),
});
