// The colours of all drawings.
export const ink = '#2b3757'
export const cloud = '#dbe6f7'
export const sky = '#4b9fea'
export const sun = '#ffbe3d'
export const coral = '#f9705a'
export const leaf = '#3ba873'
export const earth = '#b97a50'
export const violet = '#8b6fe8'
