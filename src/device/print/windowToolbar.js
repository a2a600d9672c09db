// Part of the document itself, so that its toolbar still works when the application is closed.
{
  const toolbar = document.querySelector('.toolbar')
  const { title, text, fileName, messagingUrl } = toolbar.dataset

  const withoutToolbar = () => {
    const page = document.documentElement.cloneNode(true)
    for (const extra of page.querySelectorAll('.toolbar, script')) extra.remove()
    return new File([`<!doctype html>${page.outerHTML}`], fileName, { type: 'text/html' })
  }

  const share = async () => {
    try {
      const files = [withoutToolbar()]
      if (navigator.canShare?.({ files })) return await navigator.share({ files, title })
      if (navigator.share) return await navigator.share({ title, text })
    } catch (error) {
      if (error.name === 'AbortError') return
    }
    if (messagingUrl)
      window.open(`${messagingUrl}?text=${encodeURIComponent(text)}`, '_blank', 'noopener')
  }

  toolbar.querySelector('.print').addEventListener('click', () => window.print())
  const shareButton = toolbar.querySelector('.share')
  shareButton.hidden = !navigator.share && !messagingUrl
  shareButton.addEventListener('click', share)
  toolbar.querySelector('.close').addEventListener('click', () => {
    window.close()
    // Where the document opened in place of the application, there is a way back.
    setTimeout(() => history.back(), 150)
  })
}
