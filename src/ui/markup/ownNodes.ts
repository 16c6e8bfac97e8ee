import { Directive, directive } from 'lit-html/directive.js'

/** Nodes that are built once and that lit-html does not look into, so other code may move them. */
export interface Widget<Props> {
  node: Node
  update?(props: Props): void
}

/**
 * Turns a widget into a function for templates. The widget is built at the first drawing and kept until another source
 * comes; every drawing passes it the current props.
 */
export function withOwnNodes<Source, Props = undefined>(build: (source: Source, props: Props) => Widget<Props>) {
  return directive(
    class extends Directive {
      #built?: { source: Source; widget: Widget<Props> }

      render(source: Source, props: Props): Node {
        if (!this.#built || this.#built.source !== source) this.#built = { source, widget: build(source, props) }
        this.#built.widget.update?.(props)
        return this.#built.widget.node
      }
    },
  )
}
