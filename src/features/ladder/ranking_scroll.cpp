/*
 * Moves the content of a scroll view so that a chosen row stands in the middle, or so that rows
 * added above don't push away what is being read. Both rebuild the layout before they measure the
 * new heights.
 */
#include "features/ladder/ranking_scroll.h"

#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "features/parts.h"
#include "ui/widgets/screen_fit.h"

namespace features {
namespace {

float SeenHeight(const engine::ScrollView& scroll) {
  return (scroll.viewport ? *scroll.viewport : scroll.object()).transform().Size().y;
}

Sequence CentreAgain(Ref<engine::ScrollView> scroll, Ref<Object> row) {
  co_await ui::ScreenFitted();
  RankingScroll::CentreOn(scroll, row);
}

}  // namespace

float RankingScroll::HiddenHeight(const engine::ScrollView& scroll) {
  return scroll.content ? scroll.content->transform().Size().y - SeenHeight(scroll) : 0;
}

bool RankingScroll::CentreOn(Ref<engine::ScrollView> scroll, Part row) {
  if (!scroll || !IsActive(scroll->content) || !IsActive(row)) return false;
  engine::RebuildLayout(scroll->content);
  float hidden = HiddenHeight(*scroll);
  const Rect place = row->transform().Rect();
  float centre = engine::LocalToLocal(*row.Get(), {0, place.y + place.height / 2}, scroll->content.Get()).y;
  float distance = scroll->content->transform().Rect().Top() - centre - SeenHeight(*scroll) / 2;
  // Position 1 is the top and 0 the bottom. With content 1000 high, 400 of it seen and the row's
  // centre 500 below the top, hidden is 600, distance is 500 - 200 = 300 and the position 0.5.
  // Content that fits is put at the top, which also avoids a division by zero.
  scroll->SetPosition({0, hidden > 0 ? 1 - distance / hidden : 1});
  // The position is taken after the move, so any later difference means that somebody has
  // scrolled, and the row is then left alone.
  auto fit = [scroll, row = Ref<Object>(row.Get()), at = PositionOf(scroll->content)] {
    bool hasScrolled = PositionOf(scroll->content) != at;
    if (!hasScrolled) scroll->Start(CentreAgain(scroll, row));
  };
  scroll->WhileAlive(engine::ScreenChanged(), fit, "centre");
  return hidden > 0;
}

void RankingScroll::GrowAtTop(Part content, const std::function<void()>& addRows) {
  if (!content) return;
  engine::Transform& place = content->transform();
  float before = place.Size().y;
  addRows();
  engine::RebuildLayout(content);
  // Growth spreads around the pivot. With pivot y at 1 and 300 of new rows the content moves up by
  // 300, which keeps the old rows in place; at 0 no shift is needed.
  place.SetAnchoredPosition(place.AnchoredPosition() + Vec2{0, (place.Size().y - before) * place.Pivot().y});
}

}  // namespace features
