// A phone needs a moment to open its storage and its Persian formats: it has that while the app is still on the way.
try {
  localStorage.getItem('')
  sessionStorage.getItem('')
} catch {
  // The app does without storage.
}
new Intl.NumberFormat('fa-IR').format(0)
new Intl.DateTimeFormat('fa-IR', { timeZone: 'Asia/Tehran' }).format(0)

// The app's code has look-behinds: a browser that can't read them, such as Safari before 16.4, never starts it.
try {
  new RegExp('(?<=.)')
} catch {
  addEventListener('load', () => {
    const root = document.getElementById('root')
    root.style.cssText =
      'padding: 38vh 28px 0; color: #1b1825; font: 15px/24px IRANSansX, sans-serif; text-align: center; white-space: pre-line'
    root.textContent =
      'کاوندو با این نسخه مرورگر باز نمی‌شود.\n' +
      'در آیفون، iOS را به نسخه ۱۶٫۴ یا بالاتر به‌روزرسانی کنید.\n' +
      'اگر ممکن نیست، از دستگاه دیگری وارد شوید.'
  })
}
