#pragma once
// Something that is dragged out of a list. What may not be dragged scrolls the list instead.

#include <functional>

#include "engine/ui/scroll_view.h"
#include "features/common.h"

namespace features {

class WardrobeDragSource : public Component, public engine::DragHandler {
 public:
  using Event = engine::PointerEvent;
  std::function<bool()> CanDrag;
  std::function<void(Event&)> Began, Moved, Ended;

  void BeginDrag(Event& event) override {
    _active = !CanDrag || CanDrag();
    Tell(Began, &DragHandler::BeginDrag, event);
  }
  void Drag(Event& event) override { Tell(Moved, &DragHandler::Drag, event); }
  void EndDrag(Event& event) override { Tell(Ended, &DragHandler::EndDrag, event); }

 private:
  void Tell(std::function<void(Event&)> own, void (DragHandler::*ofList)(Event&), Event& event) const {
    if (_active && own) return own(event);
    if (auto* list = object().InParents<engine::ScrollView>(); !_active && list && list->IsOn()) (list->*ofList)(event);
  }

  bool _active = false;
};

}  // namespace features
