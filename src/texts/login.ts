/**
 * Words the login form, its outcome and its validation errors. The minimum of 8 characters is part
 * of the text here, so it must match the rule that the form applies.
 */
export const login = {
  title: 'ورود',
  heading: 'خوش آمدید',
  email: 'ایمیل',
  password: 'رمز عبور',
  rememberMe: 'مرا به خاطر بسپار',
  forgotPassword: 'رمز عبور را فراموش کرده‌اید؟',
  noAccount: 'حساب ندارید؟',
  signup: 'ثبت‌نام',
  submit: 'ورود',
  success: 'خوش آمدید.',
  error: 'ورود انجام نشد. دوباره تلاش کنید.',
  validation: {
    emailRequired: 'ایمیل را وارد کنید',
    emailInvalid: 'ایمیل معتبر نیست',
    passwordRequired: 'رمز عبور را وارد کنید',
    passwordMinLength: 'رمز عبور باید حداقل ۸ کاراکتر باشد',
  },
}
