/*
 * Fills one row from a SpellRowEntry, setting each part anew so that nothing of an earlier entry
 * remains.
 */
#include "match/hud/resolution/spell_order_row.h"

#include "match/board/pawns/champion.h"
#include "match/hud/resolution/framed_picture.h"

namespace match {
namespace {

// Without an owner or champion data an empty sprite is passed on.
void ShowOwner(Ref<Object> part, const Pawn* owner) {
  const content::PawnSO* champion = owner ? GetPawnSO(*owner) : nullptr;
  ShowPicture(part, champion ? champion->GetPortrait(owner->Level) : content::SpriteId());
}

}  // namespace

void SpellOrderRow::Show(const SpellRowEntry& entry, int rankInSection) {
  spellId = entry.SpellId;
  SetText(rank, std::to_string(rankInSection));
  ShowPicture(spell, entry.Icon);
  SetActive(locked, entry.IsLocked);
  SetActive(impactMark, entry.IsImpact);
  SetActive(deadBlue, entry.LocalDead);
  // When both sides' owners are dead, only the blue mark shows.
  SetActive(deadRed, entry.RemoteDead && !entry.LocalDead);
  ShowOwner(ownerBlue, entry.LocalOwner);
  ShowOwner(ownerRed, entry.RemoteOwner);
  SetActive(highlight, false);
}

}  // namespace match
