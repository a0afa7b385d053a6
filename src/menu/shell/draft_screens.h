#pragma once
// The two screens of a draft, as far as the menu steers them. They come into the scene by `MenuSlot::Draft`; the menu
// fades and switches their objects.

#include <functional>

#include "base/shared.h"
#include "core/model/draft_state.h"
#include "menu/common.h"
#include "net/wire/lobby_records.h"

namespace menu {

struct VersusSide {
  std::string name, kingSkinId;
  Ref<Sprite> kingSplash;
  std::optional<net::PlayerStatsInfo> stats;
};

struct Versus {
  VersusSide local, opponent;
  std::string opponentUserId;
  std::string mode;  // as the lobby calls it
  bool isTowerDefence = false;
};

struct MatchAnnouncement : Component {
  virtual Sequence Play(Versus versus) = 0;
  virtual Group* Cover() = 0;  // what it shows, which may be an object of its own
};

struct DraftScreen : Component {
  using Draft = base::Shared<core::DraftState>;
  virtual void SetReadOnly(bool isReadOnly, std::int64_t serverClockOffsetMs, std::function<void()> quit) = 0;
  virtual void Init(const Draft& draft, const std::string& localPlayerId, const std::string& gameId,
                    const std::string& localName, const std::string& opponentName) = 0;
  virtual void ApplyDraftState(const Draft& draft) = 0;

  virtual bool IsPlayable() const = 0;  // not read-only, and not complete
  virtual void DebugStartRandomDraft() = 0;
};

}  // namespace menu
