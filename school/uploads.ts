import { randomUUID } from 'node:crypto'

/** Uploaded files, by the path given in the reply. */
export type Uploads = Map<string, File>

/** The upload's operation name in a fault. */
export const UPLOAD = 'ZORVFileUpload'

export const isUpload = (path: string) => path === '/ZORVFileUploadService/ProductManagement.svc/'

/** Stores the form's file and replies with its path. */
export async function keepUpload(request: Request, uploads: Uploads, log: (line: string) => void): Promise<Response> {
  const form = await request.formData().catch(() => new FormData())
  const file = form.get('file')
  if (!(file instanceof File) || form.get('isPenAndPaper') !== 'true') {
    log('The school refuses an upload: it is to be a form with "file" and with "isPenAndPaper", which is "true"')
    return new Response('Not a form with a file', { status: 400 })
  }
  // With backslashes, as the platform writes its paths.
  const path = `Uploads\\${randomUUID()}\\${file.name}`
  uploads.set(path, file)
  return Response.json({ FileUploadResult: { Response: { fileUploadPath: `D:\\Repository\\${path}`, fileUploadRelativePath: path } } })
}

export function uploadAt(path: string, uploads: Uploads): Response | undefined {
  const file = uploads.get(decodeURIComponent(path).replace('/ZQ_RootRepository/', '').replaceAll('/', '\\'))
  return file && new Response(file)
}
