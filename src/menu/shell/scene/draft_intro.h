#pragma once
// How a draft comes onto the screen: the two players are presented, then the draft fades in.

#include "core/model/game_state.h"
#include "match/intro/going_to_game_panel.h"
#include "menu/shell/draft_screens.h"

namespace menu {

struct DraftIntro {
  static constexpr double SecondsWithoutVersus = 10;

  std::string gameId;
  base::Shared<core::GameState> state;
  bool isResume = false;
  std::optional<std::string> watchedFrom;  // a spectator's: the player in the first seat
  std::function<void()> quitWatching;
  Ref<match::GoingToGamePanel> versusScreen;
  Ref<DraftScreen> draftScreen;
  float crossFadeDuration = 0.4f;

  static Sequence Play(DraftIntro intro);
  // Of the draft in a state, and the last one that the server told of.
  static DraftScreen::Draft Freshest(const DraftScreen::Draft& snapshot, const DraftScreen::Draft& cached);
};

}  // namespace menu
