#pragma once
// A text that players write. It has the focus while it is selected.

#include "engine/objects/action.h"
#include "engine/text/text.h"
#include "engine/ui/selectable.h"
#include "engine/ui/text_editor.h"

namespace engine {

class CaretGraphic;
class ScrollView;
enum class Key;

class InputField : public Selectable, public DragHandler {
 public:
  std::string text;                 // may be written: nobody is told then
  Ref<Text> label;                  // shows it; what stands around the label cuts it off
  Ref<Object> placeholder;          // seen while there is no text
  std::int32_t limit = 0;           // letters; 0: none
  bool isMultiline = false;
  bool isPassword = false;
  bool isReadOnly = false;          // may be selected and copied
  Color caretColor, selectionColor{0.31f, 0.56f, 0.88f, 0.45f};
  Action change, submit;
  FIELDS_AFTER(Selectable, InputField, text, label, (placeholder, MayMiss), limit, isMultiline, isPassword, isReadOnly,
               caretColor, selectionColor, change, submit)

  base::Event<const std::string&> changed;    // by the player or by Set
  base::Event<const std::string&>
      submitted;  // Enter in a single line: it ends the writing, unless a handler calls Focus
  base::Event<> focused, left;

  void Set(std::string_view text);  // tells
  void SetMasked(bool isMasked);    // a password is shown as dots, or as it is
  void Focus();
  bool IsFocused() const { return IsSelected(); }

  // The caret and what is selected, in letters.
  const TextEditor& Editor();
  void SelectRange(std::size_t anchor, std::size_t caret);
  void SelectAll();
  void Copy();                      // nothing from a password
  void Cut();
  void Paste();
  void Write(std::string_view text);

  bool KeepsEscape() const override { return true; }
  void Enabled() override;
  void Frame() override;
  void Late() override;
  void PointerDown(PointerEvent& event) override;
  void BeginDrag(PointerEvent& event) override;
  void Drag(PointerEvent& event) override;
  void EndDrag(PointerEvent& event) override;

 protected:
  void OnSelect() override;
  void OnDeselect() override;

 private:
  void TakeText();                  // what code wrote
  void Tell();
  template <class Edit>
  void Change(Edit edit);
  void Press(Key key);
  bool Shortcut(Key key);
  void MoveLine(int lines, bool selects);
  void MoveToLineEnd(int way, bool selects);
  void Submit();
  void ShowText();
  void KeepCaretInView();
  std::size_t LetterAt(Vec2 pixel) const;
  ScrollView* ScrollViewAbove() const;

  TextEditor _editor;
  std::string _taken;               // the text that the editor has
  Ref<CaretGraphic> _caret;
  Vec2 _home;                       // the label's place while the text fits
  double _lastMove = 0;             // of the caret, which blinks afterwards
  bool _isLeaving = false;
};

void SetText(Ref<InputField> field, std::string_view text);  // tells nobody

}  // namespace engine
