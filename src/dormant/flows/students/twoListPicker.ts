import { html } from 'lit-html'
import { areAllSelected, toggleAllSelections, toggleSelection } from '../../../flows/students/students'
import { CustomMessage } from '../../../plugin/toast'
import { type Choice, choiceList } from '../../../ui/lists/choiceList'

/** The students outside and inside a schedule. Those with `isFixed` can no longer be removed. */
export type TwoLists = Record<'outside' | 'inside', readonly Choice[]>

/** Two lists between which the teacher moves students. `show` gets the lists after each change. */
export function twoListPicker(lists: TwoLists, show: (changed: TwoLists) => unknown) {
  const list = (side: keyof TwoLists, heading: string) => {
    const choices = lists[side]
    const change = (changed: readonly Choice[]) => show({ ...lists, [side]: changed })
    return choiceList({
      heading,
      choices,
      toggle: id => change(toggleSelection(choices, id)),
      selectAll: { isOn: areAllSelected(choices), toggle: () => change(toggleAllSelections(choices)) },
      empty: html`<p>No students</p>`,
    })
  }
  return html`
    ${list('outside', 'Students')}
    <button @click=${() => show(SelectUser(lists, true))}>Add</button>
    <button @click=${() => show(SelectUser(lists, false))}>Remove</button>
    ${list('inside', 'Selected students')}`
}

/** Moves the selected students into or out of the schedule. They arrive unselected, and the list is sorted by name. */
function SelectUser(lists: TwoLists, isAdding: boolean): TwoLists {
  const [source, target] = isAdding ? [lists.outside, lists.inside] : [lists.inside, lists.outside]
  const moved = source.filter(({ isSelected, isFixed }) => isSelected && !isFixed)
  if (!moved.length) {
    CustomMessage(`Please select atleast one student to ${isAdding ? 'add' : 'remove'}`)
    return lists
  }
  const rest = source.filter(student => !moved.includes(student))
  const joined = [...target, ...moved.map(student => ({ ...student, isSelected: false }))].sort(byName)
  return isAdding ? { outside: rest, inside: joined } : { outside: joined, inside: rest }
}

function byName(one: Choice, other: Choice): number {
  const [first, second] = [one.name.toLowerCase(), other.name.toLowerCase()]
  return Number(first > second) - Number(first < second)
}
