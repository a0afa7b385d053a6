#pragma once
// A panel of the editor: it is wired once, and shows the session anew whenever anything in it has changed.

#include "features/common.h"
#include "features/puzzle_editor/editor_tools.h"

namespace features {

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

  // A copy of a part that the template keeps hidden as a pattern. None without it.
  template <class View>
  static View* CopyOf(Ref<View> pattern, Part parent, std::string_view name) {
    if (!pattern || !parent) return nullptr;
    Object* made = engine::Clone(pattern, parent, name);
    made->SetActive(true);
    return made->Get<View>();
  }

 private:
  EditorTools* _tools = nullptr;
};

}  // namespace features
