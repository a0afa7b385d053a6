#pragma once
// Shows a part of something larger, which is dragged, turned by the wheel, or moved by scrollbars and code.

#include "engine/ui/layout.h"
#include "engine/ui/pointer_event.h"
#include "engine/ui/slider.h"

namespace engine {

class ScrollView : public LayoutController, public DragHandler, public ScrollHandler {
 public:
  Ref<Object> content, viewport;    // without a viewport, its own rectangle
  bool isHorizontal = false, isVertical = true;
  bool hasInertia = true;
  float sensitivity = 40;           // units for a notch of the wheel
  Ref<Scrollbar> horizontalBar, verticalBar;  // hidden while everything is seen
  FIELDS(ScrollView, content, (viewport, MayMiss), isHorizontal, isVertical, hasInertia, sensitivity,
         (horizontalBar, MayMiss), (verticalBar, MayMiss))

  base::Event<Vec2> moved;          // also by code and layout

  Vec2 Position() const;            // 0 left and bottom, 1 right and top
  void SetPosition(Vec2 position);
  void Stop();
  void ScrollTo(Part part);         // moves as little as brings it into view

  void Enabled() override;
  void Late() override;
  void PrepareDrag(PointerEvent& event) override;
  void BeginDrag(PointerEvent& event) override;
  void Drag(PointerEvent& event) override;
  void EndDrag(PointerEvent& event) override;
  void Scroll(PointerEvent& event) override;

  bool IsSettled() override;
  void Arrange(Axis axis) override;

 private:
  struct View {
    Rect seen, all;                 // viewport and content, in the viewport's space
    Vec2 Hidden() const { return all.Size() - seen.Size(); }
  };
  Object& Viewport() const;
  std::optional<View> Look() const;
  Vec2 Excess(const View& view) const;  // by which the content left its bounds
  void MoveBy(Vec2 way);
  void ShowBars();
  void Note();

  Ref<ScrollView> _dragsInstead;    // one around this that moves the way of the drag
  Vec2 _velocity, _dragged, _last, _noted{-1, -1};
  bool _isDragging = false;
};

}  // namespace engine
