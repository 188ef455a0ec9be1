// What pages name to start a tour. The catalogue itself is heavier and comes with the tours, after the page.

export const FOLLOW_UP_DUE_TOUR_ID = 'follow-up-due'
export const BOOK_APPOINTMENT_FIRST_STEP_ID = 'schedule'
export const DASHBOARD_INTRO_FIRST_STEP_ID = 'today'
