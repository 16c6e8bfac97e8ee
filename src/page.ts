import './ui/base.css'
import { CustomMessage } from './plugin/toast'

/** Every page's module lies in the folder of its name. The build for the benchmark has pages of its own. */
const modules = {
  ...import.meta.glob('./screens/*/*/*.ts'),
  ...(import.meta.env.MODE === 'benchmark' ? import.meta.glob('../bench/screens/*/*.ts') : {}),
}

const name = new URLSearchParams(location.search).get('page') ?? ''
const path = Object.keys(modules).find(file => file.endsWith(`/${name}/${name}.ts`))

if (path) void modules[path]?.()
else CustomMessage(`There is no page "${name}".`)
