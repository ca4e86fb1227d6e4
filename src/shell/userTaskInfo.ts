import { http, resultOf } from './http'
import { readUserTaskInfo } from './requests'
import { store } from './store'

/** Nothing when the server does not give it. */
export const loadUserTaskInfo = () =>
  http
    .get(readUserTaskInfo, { userId: store.userid }, { speaks: true })
    .then(resultOf)
    .catch(() => undefined)
