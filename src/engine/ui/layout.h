#pragma once
// Rectangles that find their sizes and places by themselves. Rows, columns and grids arrange their children, fitters
// size their own rectangle. Fields may be written at any time: every frame looks whether something changed, and
// arranges only that. Moving, turning and fading change nothing here.
//
//   for (const Friend& one : friends) Spawn<FriendRow>("UI/FriendRow", list)->Show(one);
//   RebuildLayout(list);                       // sizes can be read at once
//   float height = list->transform().Size().y;

#include <array>

#include "engine/objects/object.h"

namespace engine {

using base::Vec2;
enum Axis { Horizontal, Vertical };

// What a rectangle wants along one axis. A group gives everybody the minimum, then shares up to the preferred sizes,
// then the rest by flexibility.
struct Room {
  float min = 0, preferred = 0, flexible = 0;
  friend bool operator==(const Room&, const Room&) = default;
};

// A component that speaks for its rectangle; below 0 it says nothing. Where several do, the higher priority counts,
// then the larger value. When asked for the vertical axis, the width is settled.
struct LayoutSource {
  virtual Room Wants(Axis axis) = 0;
  virtual int LayoutPriority() const { return 0; }

 protected:
  ~LayoutSource() = default;
};

// The author's word: <panel preferred="300 60" flexible="1 0"/>.
struct LayoutElement : Component, LayoutSource {
  static constexpr bool needsRectangle = true;
  static constexpr std::string_view attribute = "preferred flexible isIgnored";
  Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
  std::int32_t priority = 1;
  bool isIgnored = false;  // groups leave it where it is
  FIELDS(LayoutElement, min, preferred, flexible, priority, isIgnored)

  Room Wants(Axis axis) override;
  int LayoutPriority() const override { return priority; }
};

// Whatever sizes or places rectangles.
struct LayoutController : Component {
  static constexpr bool needsRectangle = true;
  void Enabled() override;
  virtual bool IsSettled() = 0;  // nothing that it looks at has changed
  virtual void Measure(Axis) {}
  virtual void Arrange(Axis axis) = 0;
};

void RebuildLayout(Part part);       // now, with all below and around it
void RebuildLayouts(World& world);   // all of them
void MarkLayout(Part part);          // arrange again in this frame although nothing changed
Room WantsOf(Object& object, Axis axis);  // all that its components say
Vec2 PreferredSize(Part part);       // measured now

}  // namespace engine
