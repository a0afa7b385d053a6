#pragma once
// What the editor's panels are made of.

#include "engine/ui/pointer_event.h"
#include "features/common.h"
#include "features/puzzle_editor/editor_tools.h"

namespace features {

// A panel: it is wired once, and shows the session anew whenever anything in it has changed.
class EditorPart : public Component {
 public:
  void Join(EditorTools& tools) {
    _tools = &tools;
    WhileAlive(tools.session.changed, [this] { Refresh(); });
    Wire();
  }

 protected:
  virtual void Wire() {}
  virtual void Refresh() {}

  EditorTools& tools() const { return *_tools; }
  EditorSession& session() const { return _tools->session; }
  PuzzleDraft& draft() const { return _tools->session.draft; }

  // A panel from its template, wired like those of the editor's own. None without the template.
  template <class Panel>
  Panel* SpawnPart(Ref<engine::Template> source, Part parent, std::string_view name) {
    Object* made = source && parent ? engine::Spawn(source, parent) : nullptr;
    Panel* panel = made ? made->Get<Panel>() : nullptr;
    if (!panel) return nullptr;
    made->Rename(name);
    panel->Join(tools());
    return panel;
  }

 private:
  EditorTools* _tools = nullptr;
};

// Something in a sidebar that can be clicked, and dragged out onto the board.
struct EditorHandle : Component, engine::ClickHandler, engine::DragHandler {
  static constexpr bool needsRectangle = true;

  std::function<void()> onClick, onBeginDrag, onEndDrag;

  void PointerClick(engine::PointerEvent&) override { Call(onClick); }
  void BeginDrag(engine::PointerEvent&) override { Call(onBeginDrag); }
  void EndDrag(engine::PointerEvent&) override { Call(onEndDrag); }

 private:
  static void Call(const std::function<void()>& action) {
    if (action) action();
  }
};

// A number between a minus and a plus.
struct EditorStepper : Component {
  Ref<Button> minus, plus;
  Ref<Text> valueText;
  FIELDS(EditorStepper, minus, plus, valueText)

  void WhenStepped(Component& listener, std::function<void(int by)> step) const {
    WhenClicked(minus, listener, [step] { step(-1); });
    WhenClicked(plus, listener, [step] { step(1); });
  }

  void Show(int value, int min, int max) const {
    SetText(valueText, std::to_string(value));
    SetInteractable(minus, value > min);
    SetInteractable(plus, value < max);
  }
};

}  // namespace features
