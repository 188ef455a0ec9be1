export const imageUpload = {}
