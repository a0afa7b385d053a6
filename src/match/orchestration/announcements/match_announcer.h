#pragma once
// Tells the player what begins and how it ended, and offers another match.

#include "engine/ui/button.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"

namespace match {

struct MatchAnnouncer : Component {
  static constexpr bool needsRectangle = true;
  Ref<TurnAnnouncementController> banner;
  Ref<Object> result;
  Ref<engine::Text> outcome;
  Ref<engine::Button> again;
  FIELDS(MatchAnnouncer, banner, result, outcome, again)

  void Started() override;

 private:
  void ShowResult(Name winnerId);
  void PlayAgain();
};

}  // namespace match
