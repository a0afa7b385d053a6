#pragma once
// Who was ahead, turn by turn: a curve around a zero line, with a mark for each pawn that fell. Turns are indexes of
// its values; places are in its own rectangle.

#include "base/event.h"
#include "engine/graphics/graphic.h"
#include "engine/ui/pointer_event.h"
#include "match/common.h"
#include "ui/style/rgb.h"

namespace match {

class MomentumGraph : public engine::Graphic, public engine::HoverHandler, public engine::ClickHandler {
 public:
  static constexpr bool needsRectangle = true;
  float padLeft = 40, padRight = 14, padTop = 14, padBottom = 28;
  Color lineColor = ui::Rgb(0xF0CF7A), aheadFill{0, 0.62f, 1, 0.25f}, behindFill{1, 0.09f, 0.5f, 0.25f};
  Color zeroColor{0.79f, 0.81f, 0.91f, 0.3f}, cursorColor;
  Color mineMark = ui::Rgb(0x009FFF), theirMark = ui::Rgb(0xFF187F), markOutline = ui::Rgb(0x0C1433);
  float lineWidth = 3.5f, cursorWidth = 3, markRadius = 6;
  float maxAbs = 10;  // the value at the top
  bool autoScale = true;
  float minAutoAbs = 2, maxAutoAbs = 10;
  FIELDS_AFTER(Graphic, MomentumGraph, padLeft, padRight, padTop, padBottom, lineColor, aheadFill, behindFill,
               zeroColor, cursorColor, mineMark, theirMark, markOutline, lineWidth, cursorWidth, markRadius, maxAbs,
               autoScale, minAutoAbs, maxAutoAbs)

  struct Mark {
    int turn = 0;
    bool mine = false;  // a success of the viewer
    bool king = false;
  };
  void SetData(std::vector<float> values, std::vector<Mark> marks);
  void SetCursor(int turn);

  int Count() const { return static_cast<int>(_values.size()); }
  float XOf(int turn) const;
  float YOf(float value) const;
  float PlotBottom() const { return Plot().y; }
  float PlotTop() const { return Plot().Top(); }
  int TurnAt(Vec2 point) const;  // -1 without values
  struct PlacedMark : Mark {
    Vec2 place;
    bool isPushed = false;  // aside, for lack of room above or below
  };
  std::vector<PlacedMark> PlaceMarks() const;

  base::Event<int> TurnClicked;
  base::Event<int, Vec2> TurnHovered;
  base::Event<> HoverEnded;

  void PointerClick(engine::PointerEvent& event) override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override;
  void Frame() override;
  void Resized() override { MarkMesh(); }
  void FieldsChanged() override { MarkMesh(); }

 protected:
  void Fill(engine::Mesh& mesh) override;

 private:
  base::Rect Plot() const;
  Vec2 PointOf(int turn) const { return {XOf(turn), YOf(_values[static_cast<std::size_t>(turn)])}; }
  void AddZeroLine(engine::Mesh& mesh) const;
  void AddFill(engine::Mesh& mesh, Vec2 from, Vec2 to) const;
  void AddMark(engine::Mesh& mesh, const PlacedMark& mark) const;

  std::vector<float> _values;
  std::vector<Mark> _marks;
  int _cursor = 0;
  Ref<engine::PointerEvent> _pointer;
  std::optional<Vec2> _hoveredPixel;
};

}  // namespace match
