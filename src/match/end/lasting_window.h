#pragma once
// A window of which there is one. What it knows is kept through all scenes; its view is built when a scene first shows
// it, and goes with that scene.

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
  virtual void Built(View&) {}  // there is a new view

  // Open, or none without a template.
  View* Open() {
    if (!_view && IsAvailable()) Build();
    engine::SetActive(_view, true);
    return _view.Get();
  }

 private:
  void Build() {
    Object* built = engine::Spawn(Self::Look().ForDevice(), this->object());
    _view = built ? built->Get<View>() : nullptr;
    if (!_view) return;
    auto leave = [this](const auto&...) {
      Self::Hide();
      engine::Destroy(_view);
    };
    this->WhileAlive(this->world().scenes().loaded, leave, "scene");
    Built(*_view);
  }

  Ref<View> _view;
};

}  // namespace match
