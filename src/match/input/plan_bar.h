/*
 * Declares a bar that listens to the input controller and a choice that it spawns for each
 * possible action. The bar fills in the choice's picture, texts and price and sets its two
 * callbacks where hovering should show something. The choice itself knows nothing of the plan and
 * merely passes the pointer's coming and going on.
 */
#pragma once
// What the selected pawn can do this turn, as buttons below the board.

#include "engine/ui/picture.h"
#include "engine/ui/pointer_event.h"
#include "engine/text/text.h"
#include "match/common.h"

namespace content {
struct SpriteId;
}

namespace match {

class PlayerInputController;

struct PlanChoice : Component, engine::HoverHandler {
  static constexpr bool needsRectangle = true;
  Ref<engine::Picture> icon;
  Ref<engine::Text> title, cost;
  Ref<Object> price;
  FIELDS(PlanChoice, icon, title, cost, price)

  std::function<void()> pointedAt, left;
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent&) override;
};

class PlanBar : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<Object> panel, choices;
  Ref<engine::Text> pawnName, energy;
  static std::span<const base::Field> DescribedFields();

  void Started() override;
  void Frame() override;

 private:
  void Refresh();
  void OfferSpells(const Pawn& pawn, int energyLeft);
  void OfferEvolution(const Pawn& pawn, int energyLeft);
  void OfferRevivals(const Pawn& pawn, int energyLeft);
  void OfferCancellation(const Pawn& pawn);
  // Returns null when no button could be made, so callers must check before they set callbacks on
  // it.
  PlanChoice* Offer(Name id, const content::SpriteId& icon, std::string_view title, int cost, int energyLeft,
                    std::function<void()> choose);

  Ref<PlayerInputController> _input;
  bool _isStale = true;  // buttons are not replaced while one of them is clicked
  // Also the budget that the buttons are measured against, so it must be up to date before
  // Refresh.
  int _shownEnergy = -1;
};

}  // namespace match
