/** Plays what public map services answer: pictures, a search by address, pages with a place. */
export function mapService(path: string, { searchParams }: URL): Response {
  const query = searchParams.get('q') ?? ''
  if (path.startsWith('/outside/tiles/')) return tile(path)
  if (path === '/outside/geocoder/search') return found(query)
  if (path === '/outside/map' && /^-?[\d.]+,-?[\d.]+$/.test(query)) return pointPage(query)
  const destination = searchParams.get('destination') ?? ''
  if (path === '/outside/directions' && !/[<&]/.test(destination)) return pointPage(destination)
  return new Response(null, { status: 404 })
}

/** Streets of no town, with the tile's own name on them. */
function tile(path: string): Response {
  const [name] = /\d+\/\d+\/\d+/.exec(path) ?? ['']
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">
    <path fill="#e8e4d8" d="M0 0h256v256H0z"/>
    <path stroke="#fff" stroke-width="12" d="M64 0v256M0 96h256"/>
    <path stroke="#fff" stroke-width="5" d="M160 0v256M0 200h256"/>
    <text x="76" y="80" font-family="sans-serif" font-size="12" fill="#999">${name}</text>
  </svg>`
  return new Response(picture, { headers: { 'Content-Type': 'image/svg+xml' } })
}

/** Every address is in the middle of Warsaw, except those that are nowhere. */
function found(query: string): Response {
  const places = /nigdzie/i.test(query) ? [] : [{ lat: '52.2297', lon: '21.0122' }]
  return Response.json(places, { headers: { 'Access-Control-Allow-Origin': '*' } })
}

function pointPage(point: string): Response {
  const page = `<!doctype html><meta charset="utf-8"><title>Mapa</title><p>${point}</p>`
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}
