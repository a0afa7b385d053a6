/*
 * Offers the first steps to a player who hasn't completed them or chosen in this window before,
 * and otherwise leaves the start of the match to the caller.
 */
#include "menu/sign_in/first_match_offer.h"

#include "base/storage.h"
#include "engine/assets/template.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "menu/shell/scene/game_scene.h"

namespace menu {

constexpr std::string_view wasOfferedKey = "quenvale.was_offered_first_steps";

bool FirstMatchOffer::IsDue() {
  return !base::StoredSettings().Has(wasOfferedKey) && !match::PuzzleProgress().IsPuzzleCompleted("tuto-base");
}

bool FirstMatchOffer::TryShow(std::function<void()> playMatch) {
  Object* window = IsDue() ? engine::Spawn(TemplatePath) : nullptr;
  if (!window) return false;
  auto& offer = *window->Get<FirstMatchOffer>();
  // Wraps a choice so that it is first recorded, then the window goes, and only then the chosen
  // way is taken.
  auto leave = [&offer](std::function<void()> way) {
    return [&offer, way] {
      base::StoredSettings().SetInt(wasOfferedKey, 1);
      Destroy(offer.object());
      way();
    };
  };
  WhenClicked(offer.stepsButton, offer, leave([] { LoadPuzzleList("tuto_general"); }));
  WhenClicked(offer.matchButton, offer, leave(std::move(playMatch)));
  // Closing records nothing and starts no match, so the offer is still due next time.
  WhenClicked(offer.closeButton, offer, [&offer] { Destroy(offer.object()); });
  return true;
}

}  // namespace menu
