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
    // Where no messenger is set, by mail.
    const address = messagingUrl
      ? `${messagingUrl}?text=${encodeURIComponent(text)}`
      : `mailto:?subject=${encodeURIComponent(title)}&body=${encodeURIComponent(text)}`
    window.open(address, '_blank', 'noopener')
  }

  toolbar.querySelector('.print').addEventListener('click', () => window.print())
  toolbar.querySelector('.share').addEventListener('click', share)
  toolbar.querySelector('.close').addEventListener('click', () => {
    window.close()
    // Where the document opened in place of the application, there is a way back.
    setTimeout(() => history.back(), 150)
  })
}
