// A phone needs a moment to open its storage and its Persian formats: it has that while the app is still on the way.
try {
  localStorage.getItem('')
  sessionStorage.getItem('')
} catch {
  // The app does without storage.
}
new Intl.NumberFormat('fa-IR').format(0)
new Intl.DateTimeFormat('fa-IR', { timeZone: 'Asia/Tehran' }).format(0)
