/*
 * Tells which side banned and picked what, with blue as the player given at construction and red
 * as the first other one. Of finds a side's state and the other questions build on it. ChosenSince
 * compares two drafts by the length of their lists, so entries must be added and not replaced for
 * a choice to be noticed.
 */
#include "menu/draft/draft_sides.h"

namespace menu {
namespace {

using base::Name;

Name LastOf(const DraftSides::Ids& ids) { return ids.empty() ? Name() : ids.back(); }

}  // namespace

const core::PlayerDraftState& DraftSides::Of(bool isRed) const {
  // Static, so the reference returned for a missing player stays valid after the call.
  static const core::PlayerDraftState nobody;
  for (const core::PlayerDraftState& player : _draft->PlayerStates)
    if ((player.PlayerId != _bluePlayerId) == isRed) return player;
  return nobody;
}

DraftSides::Ids DraftSides::Bans(bool isRed) const {
  Ids bans = Of(isRed).Bans;
  // Empty entries would count as bans when ChosenSince compares sizes.
  std::erase(bans, Name());
  // The common list is used only if neither side has bans of its own. Without the blue player in
  // the draft, each of its bans would be taken for red's.
  if (!Of(false).Bans.empty() || !Of(true).Bans.empty() || !_draft->GetPlayerState(_bluePlayerId)) return bans;
  // Bans go round the players in order: with two players, 0 and 2 are the first one's, 1 and 3 the
  // second one's.
  for (std::size_t i = 0; i < _draft->BannedPawns.size(); ++i)
    if ((_draft->PlayerStates[i % _draft->PlayerStates.size()].PlayerId != _bluePlayerId) == isRed)
      bans.push_back(_draft->BannedPawns[i]);
  return bans;
}

DraftSides::Ids DraftSides::Picks(bool isRed) const {
  Ids picks;
  // Drops empty and repeated ids but keeps the order, so the result can be shorter than the raw
  // list that LastPick reads.
  for (Name id : Of(isRed).Picks)
    if (id && !Has(picks, id)) picks.push_back(id);
  return picks;
}

Name DraftSides::LastPick(bool isRed) const { return LastOf(Of(isRed).Picks); }

Name DraftSides::LastResolvedChoice(bool isRed) const {
  return Of(isRed).Picks.empty() ? LastOf(Of(isRed).Bans) : LastPick(isRed);
}

Name DraftSides::PickSkin(bool isRed, Name pawnId) const {
  const core::PlayerDraftState& player = Of(isRed);
  // PickSkins matches Picks by index but may be shorter, hence the smaller size as the limit.
  for (std::size_t i = 0; i < std::min(player.Picks.size(), player.PickSkins.size()); ++i)
    if (player.Picks[i] == pawnId) return player.PickSkins[i];
  return {};
}

bool DraftSides::InThisDraft(Name pawnId) const {
  return Has(_draft->AvailablePawns, pawnId) || Has(_draft->BannedPawns, pawnId) ||
         std::ranges::any_of(_draft->PlayerStates, [&](const auto& player) { return Has(player.Picks, pawnId); });
}

Name DraftSides::ChosenSince(const DraftSides& before, bool isRed) const {
  // Goes through Bans, so that bans told only in the common list count too. Going from 1 ban to 2
  // returns the second; equal sizes return an empty name.
  if (before._draft->IsBanPhase()) return Bans(isRed).size() > before.Bans(isRed).size() ? Bans(isRed).back() : Name();
  bool hasPicked = before._draft->IsPickPhase() && Of(isRed).Picks.size() > before.Of(isRed).Picks.size();
  return hasPicked ? LastPick(isRed) : Name();
}

}  // namespace menu
