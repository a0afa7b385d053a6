/*
 * Adjusts the profile's layout to the space that a phone leaves: tabs beside the back arrow, a
 * graph block that shrinks without data, and cards scaled to their block. Late does this only on
 * phones and for parts that are active.
 */
#include "features/profile/profile_phone_layout.h"

#include "base/maths.h"
#include "engine/assets/asset.h"
#include "engine/ui/canvas.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace features {

void ProfilePhoneLayout::Created() {
  if (!cardsBlock) return;
  // FitCards overwrites these heights, so it always scales from the authored ones; otherwise each
  // change would build on the last.
  _baseCardMax = cardsBlock->championCardMaxHeight;
  _baseCardMin = cardsBlock->championCardMinHeight;
}

void ProfilePhoneLayout::Late() {
  if (!engine::IsPhone()) return;
  AlignTabsWithBackArrow();
  if (IsActive(fittedGraph) && graphBlock) FitGraph();
  if (IsActive(cardsBlock)) FitCards();
}

void ProfilePhoneLayout::AlignTabsWithBackArrow() {
  menu::MenuNavigator* navigator = menu::MenuNavigator::Instance();
  Object* arrow = navigator ? navigator->BackButtonRect() : nullptr;
  if (!header || !IsActive(arrow)) return;
  Rect button = arrow->transform().Rect();
  // With the header's left edge at -200 and the arrow's corner at -160, the padding becomes 40.
  float left = engine::LocalToLocal(arrow, {button.x, button.y}, header).x - header->transform().Rect().x;
  header->padding.left = static_cast<float>(std::max(base::Round(left), 0));
}

void ProfilePhoneLayout::FitGraph() {
  bool hasData = !IsActive(fittedGraph->graphEmptyText);
  graphBlock->min.y = hasData ? MobileEloMin : MobileEloEmpty;
  graphBlock->preferred.y = hasData ? MobileEloWanted : MobileEloEmpty;
}

void ProfilePhoneLayout::FitCards() {
  constexpr float lowestBlock = 10, leastChange = 2;
  float height = cardsBlock->transform().Size().y;
  // Ignores blocks not laid out yet and changes under 2. The initial -1 lets the first usable
  // height through.
  if (height < lowestBlock || std::abs(height - _mobileCardsFor) < leastChange) return;
  _mobileCardsFor = height;
  float highest = std::min(_baseCardMax, height);
  if (base::Approximately(highest, cardsBlock->championCardMaxHeight)) return;
  // Authored heights of 100 to 200 in a block of 150 become 75 to 150.
  cardsBlock->SetHeights(_baseCardMin * (_baseCardMax > 0 ? highest / _baseCardMax : 1), highest);
}

}  // namespace features
