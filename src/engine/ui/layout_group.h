#pragma once
// Groups that arrange their children: rows, columns, grids.

#include <vector>

#include "engine/text/text_format.h"
#include "engine/ui/layout.h"

namespace engine {

class LayoutGroup : public LayoutController, public LayoutSource {
 public:
  Room Wants(Axis axis) override { return _wants[axis]; }
  bool IsSettled() override;
  void Measure(Axis axis) override;
  void Arrange(Axis axis) override;
  void Mark() { _isMarked = true; }

 protected:
  struct Child {
    Object* object;
    std::uint64_t id;
    Vec2 scale;  // by which it counts
    std::array<Room, 2> wants;
    friend bool operator==(const Child&, const Child&) = default;
  };
  virtual bool TakeSettings() = 0;  // whether they are others than last time
  virtual bool Controls(Axis) const { return true; }  // the children's sizes; else they keep theirs
  virtual bool CountsScale() const { return false; }
  virtual Room MeasureAll(Axis axis) const = 0;
  virtual void ArrangeAll(Axis axis) = 0;

  std::span<const Child> Children() const { return _children; }
  static float Along(Vec2 size, Axis axis) { return axis == Horizontal ? size.x : size.y; }
  static float Along(const Edges& edges, Axis axis) { return axis == Horizontal ? edges.Width() : edges.Height(); }
  float Size(Axis axis) const;
  // How much of the free room lies before what is aligned: 0, 0.5 or 1.
  static float PartBefore(Align align, Axis axis);
  // From the left or from the top.
  static void Place(const Child& child, Axis axis, float from, float size);

 private:
  void Gather(std::vector<Child>& children, Axis from, Axis to);

  std::vector<Child> _children, _arranged;
  std::array<Room, 2> _wants;
  Vec2 _arrangedSize;
  bool _isMarked = true;
};

struct LineSettings {
  Edges padding;
  float spacing = 0;
  Align align = Align::TopLeft;
  bool controlWidth = true, controlHeight = true;  // off: children keep their sizes
  bool expandWidth = false, expandHeight = false;  // children share all the room there is
  bool countsScale = false;                        // of the children
  bool isReversed = false;
  friend bool operator==(const LineSettings&, const LineSettings&) = default;
};

struct LineGroup : LayoutGroup, LineSettings {
  FIELDS(LineGroup, padding, spacing, align, controlWidth, controlHeight, expandWidth, expandHeight, countsScale,
         isReversed)

 protected:
  explicit LineGroup(Axis along) : _along(along) {}
  bool TakeSettings() override;
  bool Controls(Axis axis) const override { return axis == Horizontal ? controlWidth : controlHeight; }
  bool CountsScale() const override { return countsScale; }
  Room MeasureAll(Axis axis) const override;
  void ArrangeAll(Axis axis) override;

 private:
  Room WantsOf(const Child& child, Axis axis) const;
  void ArrangeAlong();
  void ArrangeAcross();

  Axis _along;
  LineSettings _taken;
};

struct Row : LineGroup {
  Row() : LineGroup(Horizontal) {}
};
struct Column : LineGroup {
  Column() : LineGroup(Vertical) {}
};

enum class Corner { TopLeft, TopRight, BottomLeft, BottomRight };
ENUM(Corner, TopLeft, TopRight, BottomLeft, BottomRight)

struct GridSettings {
  Edges padding;
  Vec2 cell{100, 100}, spacing;
  std::int32_t columns = 0;           // 0: as many as fit
  Corner corner = Corner::TopLeft;    // where the first child goes; rows fill up one after the other
  Align align = Align::TopLeft;
  friend bool operator==(const GridSettings&, const GridSettings&) = default;
};

struct Grid : LayoutGroup, GridSettings {
  FIELDS(Grid, padding, cell, spacing, columns, corner, align)

 protected:
  bool TakeSettings() override;
  Room MeasureAll(Axis axis) const override;
  void ArrangeAll(Axis axis) override;

 private:
  int Columns() const;
  GridSettings _taken;
};

}  // namespace engine
