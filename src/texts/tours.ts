export const tours = {}
