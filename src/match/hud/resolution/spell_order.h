#pragma once
// The spells of everybody in a match, in the order in which a turn resolves them.

#include "content/asset_ids.h"
#include "match/common.h"

namespace match {

enum class PhaseSection { PreDuel, PostDuel, Aura };

struct SpellRowEntry {
  PhaseSection Section = PhaseSection::PreDuel;
  Name SpellId;
  content::SpriteId Icon;
  const Pawn *LocalOwner = nullptr, *RemoteOwner = nullptr;  // in the state that the entry was made of
  bool IsLocked = false, LocalDead = false, RemoteDead = false, IsImpact = false, IsAura = false;
  int SortOrder = 0;
  std::string TooltipTitle, TooltipDescription;
};

// Section by section. A spell stands once for each level of its owners, and again where it lands or works as an aura.
std::vector<SpellRowEntry> BuildSpellOrder(const GameState& state, Name localPlayerId);

}  // namespace match
