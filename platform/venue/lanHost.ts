import { networkInterfaces } from 'node:os'
import { open, type Endpoint } from '../server/endpoint.ts'

/** This machine's address in the venue's network, by which phones reach it; empty without a network. */
function lanHost(): string {
  const addresses = Object.values(networkInterfaces()).flatMap((list) => list ?? [])
  return addresses.find(({ family, internal }) => family === 'IPv4' && !internal)?.address ?? ''
}

export const lanHostEndpoints: Endpoint[] = [
  open('GET', '/health/lan-host', () => ({ host: lanHost() })),
]
