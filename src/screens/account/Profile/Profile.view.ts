/*
 * Draws the teacher's profile page, as a read-only list of facts or as a form, depending on
 * whether `editing` is set. The view keeps no state: data comes in through the props, and clicks
 * and entries leave through their callbacks. On submit, `enteredDetails` reads the texts from the
 * fields on the page, while the chosen security question comes from `editing`. The form is
 * therefore not a live copy of `details`, which holds the stored values throughout.
 */
import { html } from 'lit-html'
import { inputFilter } from '../../../flows/account/formChecks'
import { questionField, securityAnswerFilter } from '../../../flows/account/securityQuestion'
import { fieldValue, onSubmit, passwordField, textField } from '../../../ui/forms/fields'
import { subPage } from '../../../ui/layout/subPage'
import { photo } from '../../../ui/pictures/photo'
import type { Details, Profile } from './Profile.data'
import './Profile.css'

interface Props extends Profile {
  /**
   * Its presence alone switches the page to the form. `question` is the current choice and may
   * differ from `details.question` until the update.
   */
  editing?: { questions: readonly string[]; question: string }
  edit(): unknown
  choose(question: string): unknown
  /** Runs whenever the teacher types or chooses something. */
  touch(): unknown
  /**
   * Gets the complete set of details, not just the changed ones. An empty `answer` reaches it as
   * an empty text, so telling "unchanged" from "changed" is left to the receiver.
   */
  update(entries: Details): unknown
  loadPasswordChangePopup(): unknown
  close(): unknown
  /** Belongs to a "Save" control that is never shown. */
  exit(): unknown
}

/**
 * The heading with photo and name comes from `person` in both modes; only the part below it
 * changes between facts and form.
 */
export const profileView = (props: Props) => html`
  <section class="teacher-profile">
    ${subPage({ title: 'Profile', close: props.close, content: html`<div>${person(props)}${props.editing ? form(props) : facts(props)}</div>` })}
    <div hidden><button id="saveAndExit" @click=${props.exit}>Save</button></div>
  </section>`

/**
 * `classTeacherOf` can be empty or the text "NA", and both leave out the line below the name.
 */
const person = ({ photo: address, details: { firstName, lastName }, teaching: { classTeacherOf } }: Props) => html`
  <div class="person">
    ${photo(address, 'Your photo')}
    <div>
      <h2>${firstName} ${lastName}</h2>
      ${classTeacherOf && classTeacherOf !== 'NA' ? html`<p>Class teacher of ${classTeacherOf}</p>` : ''}
    </div>
  </div>`

/**
 * For teachers who signed in through a partner app both buttons are disabled, because name and
 * password are kept there. The paragraph above the buttons gives them the reason.
 */
function facts({ details, teaching, isFromPartner, edit, loadPasswordChangePopup }: Props) {
  return html`
    <dl class="card">
      ${fact('Phone', details.phone)}
      ${fact('Email', details.email)}
      ${fact('Address', details.address)}
      ${fact('Security question', details.question)}
      ${fact('Class teacher', unbrokenNames(teaching.classTeacherOf))}
      ${fact('Classes', unbrokenNames(teaching.classes))}
      ${fact('Subjects', teaching.subjects)}
    </dl>
    ${isFromPartner ? html`<p>You signed in through another app. Your name and password are kept there.</p>` : ''}
    <footer>
      <button ?disabled=${isFromPartner} @click=${loadPasswordChangePopup}>Change Password</button>
      <button class="main" ?disabled=${isFromPartner} @click=${edit}>Edit</button>
    </footer>`
}

/**
 * Any falsy value becomes a dash, including the number 0. `unbrokenNames` returns an empty text
 * for no names, so those rows get the dash too. For "Level 1-A, Level 2-B" it splits at the space
 * after the comma, which gives two spans, the first still ending in its comma.
 */
const fact = (name: string, value: unknown) => html`<div><dt>${name}</dt><dd>${value || '–'}</dd></div>`

/** Lets lines break between names, not within "Level 1-A". */
const unbrokenNames = (names: string) => (names ? names.split(/(?<=,) /).map(name => html`<span>${name}</span> `) : '')

/** What the form's fields hold now, with the chosen security question. */
export const enteredDetails = (question: string): Details => ({
  firstName: fieldValue('firstName').trim(),
  lastName: fieldValue('lastName').trim(),
  phone: fieldValue('phone').trim(),
  email: fieldValue('email').trim(),
  address: fieldValue('address').trim(),
  question,
  // Not trimmed: the school compares the answer exactly.
  answer: fieldValue('securityAnswer'),
})

/**
 * The default for `editing` is there for the optional type; `profileView` calls this only when
 * `editing` is set. Typing in the address runs that field's own filter first and then bubbles up
 * to `touch` on the form. The hint that an empty answer keeps the stored one appears only if an
 * answer is stored and the question is still the stored one, since an old answer does not fit a
 * new question.
 */
function form({ details, editing = { questions: [], question: '' }, choose, touch, update }: Props) {
  return html`
    <form class="fields" novalidate @input=${touch} @submit=${onSubmit(() => update(enteredDetails(editing.question)))}>
      ${textField({
        name: 'firstName',
        label: 'First name',
        value: details.firstName,
        maxLength: 60,
        autocomplete: 'given-name',
        typed: nameFilter('First name', details.firstName),
      })}
      ${textField({
        name: 'lastName',
        label: 'Last name',
        value: details.lastName,
        maxLength: 60,
        autocomplete: 'family-name',
        typed: nameFilter('Last name', details.lastName),
      })}
      ${textField({
        name: 'phone',
        label: 'Phone',
        placeholder: 'Phone / Mobile',
        value: details.phone,
        maxLength: 15,
        autocomplete: 'tel',
        type: 'tel',
        typed: phoneFilter,
      })}
      ${textField({ name: 'email', label: 'Email', value: details.email, autocomplete: 'email', type: 'email' })}
      <label for="address">Address</label>
      <textarea id="address" name="address" rows="2" maxlength="250" autocomplete="street-address" .value=${details.address}
        @input=${addressFilter(details.address)}></textarea>
      ${questionField({ ...editing, choose })}
      ${passwordField({
        name: 'securityAnswer',
        label: 'Security answer',
        placeholder: details.answer && editing.question === details.question ? 'Leave empty to keep it' : undefined,
        autocomplete: 'off',
        typed: securityAnswerFilter,
      })}
      <footer><button class="main">Update</button></footer>
    </form>`
}

// Keeps only letters and combining marks of any script, and the punctuation allowed in names.
const nameFilter = (field: string, storedValue: string) =>
  inputFilter(/[^\p{L}\p{M}\d._\-\s]/gu, `Special character other than -_and. are not allowed in ${field}`, storedValue)

/**
 * The pattern matches what is not allowed: in "12a#3" it finds "a" and "#". Unlike the name and
 * address filters it takes no stored value, so one filter serves every drawing of the form.
 */
const phoneFilter = inputFilter(/[^\d\-\s+.()]/g, 'Special characters/alphabets other than ()+.- are not allowed')

/**
 * Built anew with the stored address each time the form is drawn. The `u` flag is required, as
 * `\p{L}` and `\p{M}` have their Unicode meaning only with it. A hyphen is not in the allowed set,
 * so "12-A" has one match.
 */
const addressFilter = (storedValue: string) =>
  inputFilter(/[^\p{L}\p{M}\d#@/().,\s]/gu, 'Special characters other than #@,( / and ) are not allowed in address', storedValue)
