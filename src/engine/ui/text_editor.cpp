/*
 * Keeps a text as single characters, with a caret and an anchor that enclose the selection. Moves
 * and edits work out a place first and end in MoveTo, which keeps the caret from standing before a
 * character that changes an emoji. Write and EraseTo both replace what is selected and leave
 * nothing selected.
 */
#include "engine/ui/text_editor.h"

#include <algorithm>

#include "base/text.h"
#include "engine/text/emoji.h"

namespace engine {
namespace {

bool IsOfWord(char32_t letter) {
  return base::IsLetter(letter) || base::IsDigit(letter) || (base::IsCombiningMark(letter) && !ChangesEmoji(letter));
}

// The place so many letters away. What changes an emoji goes with it.
std::size_t Beside(std::size_t caret, int way, const std::u32string& letters) {
  // Signed, so that a step back from 0 is clamped instead of wrapping around. If the place holds a
  // changing character, the loop goes on in the same direction: from 1, past an emoji and its
  // modifier, to 3.
  auto size = static_cast<std::ptrdiff_t>(letters.size());
  auto place = std::clamp<std::ptrdiff_t>(static_cast<std::ptrdiff_t>(caret) + way, 0, size);
  while (place > 0 && place < size && ChangesEmoji(letters[static_cast<std::size_t>(place)])) place += way < 0 ? -1 : 1;
  return static_cast<std::size_t>(place);
}

}  // namespace

void TextEditor::SetText(std::string_view text) {
  _letters = base::Characters(text);
  _caret = std::min(_caret, _letters.size());
  _anchor = std::min(_anchor, _letters.size());
}

std::string TextEditor::Text() const { return base::FromCharacters(_letters); }

std::string TextEditor::Selected() const {
  return base::FromCharacters(std::u32string_view(_letters).substr(From(), To() - From()));
}

void TextEditor::MoveTo(std::size_t place, bool selects) {
  _caret = Beside(place, 0, _letters);
  if (!selects) _anchor = _caret;
}

void TextEditor::Move(int letters, bool selects) {
  // With 2 to 5 selected, a step left only goes to 2 and a step right to 5.
  if (HasSelection() && !selects) return MoveTo(letters < 0 ? From() : To(), false);
  MoveTo(Beside(_caret, letters, _letters), selects);
}

void TextEditor::MoveWord(int way, bool selects) { MoveTo(WordEnd(_caret, way), selects); }

void TextEditor::SelectWord(std::size_t place) {
  place = std::min(place, _letters.size());
  _anchor = _caret = place;
  while (_anchor > 0 && IsOfWord(_letters[_anchor - 1])) --_anchor;
  while (_caret < _letters.size() && IsOfWord(_letters[_caret])) ++_caret;
}

void TextEditor::SelectAll() {
  _anchor = 0;
  _caret = _letters.size();
}

void TextEditor::Write(std::string_view text) {
  std::u32string written = base::Characters(text);
  std::erase_if(written, [this](char32_t letter) { return letter < 0x20 && !(letter == '\n' && isMultiline); });
  std::size_t from = From(), kept = _letters.size() - (To() - from);
  // Text that is too long is cut, not refused: with limit 10, 8 letters and 3 of them selected, 5
  // are kept and 5 may come. A limit of 0 means none.
  if (limit > 0) written.resize(std::min(written.size(), limit > kept ? limit - kept : 0));
  _letters.replace(from, To() - from, written);
  MoveTo(from + written.size(), false);
}

void TextEditor::Erase(int letters) { EraseTo(Beside(_caret, letters, _letters)); }

void TextEditor::EraseWord(int way) { EraseTo(WordEnd(_caret, way)); }

void TextEditor::EraseTo(std::size_t place) {
  // Without a selection, the stretch from the caret to the place becomes one; otherwise the place
  // is ignored.
  if (!HasSelection()) _anchor = place;
  std::size_t from = From();
  _letters.erase(from, To() - from);
  MoveTo(from, false);
}

std::size_t TextEditor::WordEnd(std::size_t from, int way) const {
  // Going back, the letter before the place counts, so isEnd must be asked first. The way must be
  // 1 or -1, or the end could be jumped over. In "ab, cd", 2 leads on to 6, and 4 back to 0.
  auto letter = [&](std::size_t place) { return _letters[way > 0 ? place : place - 1]; };
  auto isEnd = [&](std::size_t place) { return way > 0 ? place == _letters.size() : place == 0; };
  auto step = static_cast<std::size_t>(way);  // wraps around for -1
  while (!isEnd(from) && !IsOfWord(letter(from))) from += step;
  while (!isEnd(from) && IsOfWord(letter(from))) from += step;
  return from;
}

}  // namespace engine
