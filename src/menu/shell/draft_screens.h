#pragma once
// The screen of a draft, as far as the menu steers it. It comes into the scene by `MenuSlot::Draft`; the menu fades and
// switches its object.

#include <functional>

#include "base/shared.h"
#include "core/model/draft_state.h"
#include "menu/common.h"

namespace menu {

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
