#pragma once
// A draft as seen from one seat, the blue one. Servers tell bans by player, or only in one list, in the players' order.

#include "base/shared.h"
#include "core/model/draft_state.h"

namespace menu {

class DraftSides {
 public:
  using Ids = std::vector<base::Name>;

  DraftSides(base::Shared<core::DraftState> draft, base::Name bluePlayerId)
      : _draft(draft ? std::move(draft) : core::DraftState()), _bluePlayerId(bluePlayerId) {}

  const core::DraftState& State() const { return *_draft; }
  const core::PlayerDraftState& Of(bool isRed) const;  // an empty one for who isn't there
  Ids Bans(bool isRed) const;
  Ids Picks(bool isRed) const;
  base::Name LastPick(bool isRed) const;
  base::Name LastResolvedChoice(bool isRed) const;
  base::Name PickSkin(bool isRed, base::Name pawnId) const;
  bool InThisDraft(base::Name pawnId) const;

  // What the side chose in the phase at which `before` stood. None while that phase goes on.
  base::Name ChosenSince(const DraftSides& before, bool isRed) const;

 private:
  base::Shared<core::DraftState> _draft;
  base::Name _bluePlayerId;
};

inline bool Has(const DraftSides::Ids& ids, base::Name id) { return std::ranges::find(ids, id) != ids.end(); }

}  // namespace menu
