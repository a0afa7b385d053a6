#pragma once
// A text with a caret and a selection, as writing changes them. Places are numbers of letters.

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

class TextEditor {
 public:
  std::size_t limit = 0;        // letters; 0: none
  bool isMultiline = false;

  void SetText(std::string_view text);  // the caret stays as near as it can
  std::string Text() const;
  const std::u32string& Letters() const { return _letters; }

  std::size_t Caret() const { return _caret; }
  std::size_t Anchor() const { return _anchor; }  // where the selection began; the caret without one
  std::size_t From() const { return _caret < _anchor ? _caret : _anchor; }
  std::size_t To() const { return _caret < _anchor ? _anchor : _caret; }
  bool HasSelection() const { return _caret != _anchor; }
  std::string Selected() const;

  void MoveTo(std::size_t place, bool selects);
  void Move(int letters, bool selects);  // leaves a selection at its end
  void MoveWord(int way, bool selects);
  void SelectWord(std::size_t place);
  void SelectAll();

  void Write(std::string_view text);     // in place of the selection; what passes the limit is left out
  void Erase(int letters);               // or the selection
  void EraseWord(int way);

 private:
  std::size_t WordEnd(std::size_t from, int way) const;
  void EraseTo(std::size_t place);

  std::u32string _letters;
  std::size_t _caret = 0, _anchor = 0;
};

}  // namespace engine
