// A phone needs a moment to open its storage and its Persian formats: it has that while the app is still on the way.
try {
  localStorage.getItem('')
  sessionStorage.getItem('')
} catch {
  // The app does without storage.
}
new Intl.NumberFormat('fa-IR').format(0)
new Intl.DateTimeFormat('fa-IR', { timeZone: 'Asia/Tehran' }).format(0)

function tell(text) {
  const notice = document.createElement('div')
  notice.style.cssText =
    'padding: 38vh 28px 0; color: #1b1825; font: 15px/24px IRANSansX, sans-serif; text-align: center; white-space: pre-line'
  notice.textContent = text
  document.getElementById('root').append(notice)
  return notice
}

// The app's code has look-behinds: a browser that can't read them, such as Safari before 16.4, never starts it.
try {
  new RegExp('(?<=.)')
} catch {
  addEventListener('load', () =>
    tell(
      'کاوندو با این نسخه مرورگر باز نمی‌شود.\n' +
        'در آیفون، iOS را به نسخه ۱۶٫۴ یا بالاتر به‌روزرسانی کنید.\n' +
        'اگر ممکن نیست، از دستگاه دیگری وارد شوید.',
    ),
  )
}

// On an iPhone's home screen nothing else could load the page anew when the line has dropped while the code came.
addEventListener('load', () =>
  setTimeout(() => {
    if (document.getElementById('root').hasChildNodes()) return
    const retry = document.createElement('button')
    retry.style.cssText =
      'display: block; margin: 16px auto; height: 48px; padding: 0 24px; border: 0; border-radius: 12px; background: #4f46e5; color: #fff; font: inherit'
    retry.textContent = 'تلاش مجدد'
    retry.onclick = () => {
      // Without a line, the page would be gone and the button with it.
      const picture = new Image()
      picture.onload = () => location.reload()
      picture.src = `/favicon.webp?${Date.now()}`
    }
    tell('کاوندو کامل بارگذاری نشد.\nاتصال اینترنت را بررسی کنید.').append(retry)
  }, 2000),
)
