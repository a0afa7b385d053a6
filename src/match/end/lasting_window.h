#pragma once
// A window of which there is one: built when it is first shown, kept through all scenes, closed by each new one.

#include "content/device/layouts.h"
#include "match/common.h"
#include "ui/widgets/lasting.h"

namespace match {

template <class Self, class View>
class LastingWindow : public ui::Lasting<Self> {
 public:
  static bool IsAvailable() { return static_cast<bool>(Self::Look()); }
  static bool IsOpen() { return OpenView(); }
  static View* OpenView() {
    Ref<View> view = LastingWindow::HasInstance() ? LastingWindow::Instance()._view : nullptr;
    return engine::IsActive(view) ? view.Get() : nullptr;
  }

 protected:
  // Open, or none without a template.
  View* Open() {
    Object* built = !_view && IsAvailable() ? engine::Spawn(Self::Look().ForDevice(), this->object()) : nullptr;
    if (built) _view = built->Get<View>();
    if (built) this->WhileAlive(this->world().scenes().loaded, [](const auto&...) { Self::Hide(); });
    engine::SetActive(_view, true);
    return _view.Get();
  }

 private:
  Ref<View> _view;
};

}  // namespace match
