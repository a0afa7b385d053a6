#pragma once
// How a draft comes onto the screen: the two players are presented, then the draft fades in.

#include <functional>

#include "base/shared.h"
#include "core/model/draft_state.h"
#include "core/model/game_state.h"
#include "match/intro/going_to_game_panel.h"
#include "menu/common.h"

namespace menu {

// The screen of a draft, as far as the menu steers it. It comes into the scene by `MenuSlot::Draft`; the menu fades and
// switches its object.
struct DraftScreen : Component {
  using Draft = base::Shared<core::DraftState>;
  virtual void SetReadOnly(bool isReadOnly, std::int64_t serverClockOffsetMs, std::function<void()> quit) = 0;
  virtual void Init(const Draft& draft, const std::string& localPlayerId, const std::string& gameId,
                    const std::string& localName, const std::string& opponentName) = 0;
  virtual void ApplyDraftState(const Draft& draft) = 0;

  virtual bool IsPlayable() const = 0;  // not read-only, and not complete
  virtual void DebugStartRandomDraft() = 0;
};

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
