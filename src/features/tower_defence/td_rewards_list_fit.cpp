/*
 * Sizes a phone's scrolling reward list so that no row is cut off above the Play button. Install
 * wraps the column in a scroll view, notes the objects to measure and applies the fit at once;
 * Apply then redoes it when the parent's height changes.
 */
#include "features/tower_defence/td_rewards_list_fit.h"

#include "base/maths.h"
#include "engine/ui/layout_group.h"
#include "ui/phone/mobile_scroll_column.h"

namespace features {

void TDRewardsListFit::Install(Object& column, Part playButton) {
  engine::ScrollView* scroll = ui::MobileScrollColumn::Wrap(column);
  if (!scroll) return;
  // A second Install on the same scroll view reuses the component already there.
  auto& fit = scroll->object().GetOrAdd<TDRewardsListFit>();
  fit.viewport = scroll->object();
  fit.content = column;
  fit.playHost = playButton ? playButton->Parent() : nullptr;
  fit.Apply();
}

void TDRewardsListFit::Apply() {
  if (!viewport || !content || !playHost || !viewport->Parent()) return;
  float height = viewport->Parent()->transform().Size().y;
  if (base::Approximately(std::exchange(_lastHeight, height), height)) return;
  auto* column = content->Get<engine::Column>();
  float spacing = column ? column->spacing : 0, row = TallestRow();
  if (row <= 1) return;
  engine::Transform& place = viewport->transform();
  float room = height + place.OffsetMax().y - playHost->transform().OffsetMax().y - gapAbovePlay;
  float rows = std::max(1.0f, std::floor((spacing + room) / (spacing + row)));
  place.SetSize({place.Size().x, (spacing + row) * rows - spacing});
}

// Hidden rows are ignored, and the result is 0 when no row is active, which makes Apply leave the
// size alone.
float TDRewardsListFit::TallestRow() const {
  float tallest = 0;
  for (Object* row : content->Children())
    if (row->IsActiveSelf()) tallest = std::max(tallest, engine::WantsOf(*row, engine::Vertical).min);
  return tallest;
}

}  // namespace features
