/*
 * Reads and writes the slots through the loadout store and keeps no state of its own. Slots are
 * read through At, which blanks out hidden champions, and written through Put. Guests are compared
 * by Key rather than by their raw ids.
 */
#include "features/owned/throne_loadout.h"

#include "content/catalogues.h"
#include "features/owned/holdings.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"

namespace features {
namespace {

// IsSlot guards the store by this count, so the two must agree.
static_assert(ThroneLoadout::Count == net::LoadoutStore::ChampionSlotCount);

bool IsSlot(int slot) { return slot >= 0 && slot < ThroneLoadout::Count; }
void Put(int slot, const ThroneGuest& guest) { Loadout().SetThroneSlot(slot, guest.pawnId, guest.skinId); }

}  // namespace

// Takes the skin id from the catalogue where the skin is found, otherwise the given one. Nobody
// gives "|", whatever his skin.
std::string ThroneGuest::Key() const {
  const content::PawnSO* champion = Champion();
  const content::SkinSO* skin = champion ? champion->GetSkin(skinId) : nullptr;
  return pawnId + "|" + (IsNobody() ? "" : skin ? skin->skinId.String() : skinId);
}

const content::PawnSO* ThroneGuest::Champion() const {
  return IsNobody() ? nullptr : content::Get().pawns.GetPawnById(pawnId);
}

bool ThroneLoadout::IsHidden(const std::string& pawnId) {
  return net::NetworkManager::Instance().champions.IsHidden(pawnId);
}

std::vector<const content::PawnSO*> ThroneLoadout::Champions() {
  std::vector<const content::PawnSO*> champions = Holdings::Listed();
  std::erase_if(champions, [](const content::PawnSO* champion) { return IsHidden(champion->pawnId.String()); });
  return champions;
}

ThroneLoadout::Skins ThroneLoadout::SkinCount(const content::PawnSO& champion) {
  Skins count;
  for (const content::SkinSO& skin : champion.skinAssets) {
    ++count.total;
    count.owned += Holdings::CanWear(champion, skin);
  }
  return count;
}

ThroneGuest ThroneLoadout::At(int slot) {
  std::string pawnId = IsSlot(slot) ? Loadout().GetChampionSlot(slot) : "";
  if (pawnId.empty() || IsHidden(pawnId)) return {};
  return {pawnId, Loadout().GetThroneSlotSkin(slot)};
}

int ThroneLoadout::IndexOf(const ThroneGuest& guest) {
  // Without the test for nobody, the key "|" would match the first empty slot.
  for (int slot = 0; slot < Count && !guest.IsNobody(); ++slot)
    if (At(slot).Key() == guest.Key()) return slot;
  return -1;
}

int ThroneLoadout::FirstSlotOf(const std::string& pawnId) {
  for (int slot = 0; slot < Count && !pawnId.empty(); ++slot)
    if (Pawn(slot) == pawnId) return slot;
  return -1;
}

void ThroneLoadout::Place(int slot, const ThroneGuest& guest) {
  // Compares the skin too, so the same champion in another skin is not moved from his slot.
  int before = IndexOf(guest);
  if (!IsSlot(slot) || guest.IsNobody() || before == slot) return;
  // Must come before the slot is overwritten. With A on 3 and B on 1, placing A on 1 puts B on 3;
  // if 1 was empty, 3 becomes empty.
  if (before >= 0) Put(before, At(slot));
  Put(slot, guest);
}

void ThroneLoadout::Swap(int a, int b) {
  if (!IsSlot(a) || !IsSlot(b) || a == b) return;
  // A copy, as the next Put overwrites a.
  ThroneGuest first = At(a);
  Put(a, At(b));
  Put(b, first);
}

void ThroneLoadout::Clear(int slot) {
  if (IsSlot(slot)) Put(slot, {});
}

}  // namespace features
