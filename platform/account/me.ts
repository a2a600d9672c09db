/*
 * Tells the application who is signed in, joining the user's record, their saved preferences and
 * the workplace of their session.
 */
import type { MeReply } from '../../src/core/session/records.ts'
import { account, type AccountCall, type Endpoint } from '../server/endpoint.ts'
import { preferencesOf } from './preferences.ts'
import { workplaceOf } from './sessions.ts'
import { trainingVenues } from './signIn.ts'

/** Demonstrations run on numbered slots; other worlds beside the main one are for tests. */
const demoSlot = /^\/_s\/\d+$/

/**
 * Somebody without a workplace still gets a full reply: the venue's fields are null, extraRoles is
 * empty, venueOpen is true and venueMember false. A world based at /_s/3 counts as a
 * demonstration, one at /_s/abc doesn't.
 */
function me({ world, user, session }: AccountCall): MeReply {
  // The role in it may be the one the roster gives for today.
  const workplace = workplaceOf(session)
  const { id, email, firstName, phone, gender, language } = user
  const { isPlatformAdmin, isSupportConsultant } = user
  return {
    user: {
      id,
      email,
      firstName,
      phone,
      gender,
      language,
      isPlatformAdmin,
      isSupportConsultant,
      ...preferencesOf(user),
    },
    activeVenueId: workplace?.venue.id ?? null,
    venueRole: workplace?.role ?? null,
    extraRoles: workplace?.extraRoles ?? [],
    venueName: workplace?.venue.name ?? null,
    venueTimezone: workplace?.venue.timeZone ?? null,
    venueOpen: workplace?.venue.hasOpened ?? true,
    venueMember: workplace !== undefined,
    isDemo: demoSlot.test(world.base),
    trainingVenues: trainingVenues(user),
  }
}

export const meEndpoints: Endpoint[] = [account('GET', '/auth/me', me)]
