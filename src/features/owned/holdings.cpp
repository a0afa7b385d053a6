#include "features/owned/holdings.h"

#include "content/catalogues.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager;

bool Holdings::IsHidden(const Champion& champion) {
  return NetworkManager::Instance().champions.IsHiddenInCollection(champion.pawnId.Text());
}

std::vector<const Holdings::Champion*> Holdings::Listed() {
  std::vector<const Champion*> listed;
  for (const Champion* champion : content::Get().pawns.allPawns)
    if (champion && !champion->isKing && champion->showInCollection && !IsHidden(*champion)) listed.push_back(champion);
  return listed;
}

bool Holdings::IsOffline() {
  return menu::PlaysAlone() && !NetworkManager::Instance().ownership.InventoryLoaded();
}

bool Holdings::Owns(const Champion& champion) {
  return NetworkManager::Instance().ownership.IsPawnOwned(champion.pawnId.String());
}

bool Holdings::IsInFreeRotation(const Champion& champion) {
  return NetworkManager::Instance().ownership.IsPawnInFreeRotation(champion.pawnId.String());
}

std::string Holdings::FreeBadge(const Champion& champion) {
  return ui::Loc::TOr(ui::LocFormat::Gendered("collection.free_badge", champion.IsFeminine()), "GRATUIT");
}

bool Holdings::CanWear(const Champion& champion, const content::SkinSO& skin) {
  NetworkManager& network = NetworkManager::Instance();
  if (!Owns(champion)) return false;
  return &skin == champion.DefaultSkin() || network.ownership.IsSkinOwned(skin.skinId.String());
}

const content::SkinSO* Holdings::WornSkin(const Champion& champion) {
  return champion.GetSkin(Loadout().GetChampionSkin(champion.pawnId.String()));
}

// --- the throne room's slots ---

std::string SlotComboKey(const std::string& pawnId, const std::string& skinId) {
  if (pawnId.empty()) return "|";
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(pawnId);
  const content::SkinSO* skin = champion ? champion->GetSkin(skinId) : nullptr;
  return pawnId + "|" + (skin ? skin->skinId.String() : skinId);
}

void PlaceInThroneSlot(net::LoadoutStore& loadout, int slot, const std::string& pawnId, const std::string& skinId) {
  std::string key = SlotComboKey(pawnId, skinId);
  for (int other = 0; other < net::LoadoutStore::ChampionSlotCount; ++other) {
    if (other == slot || SlotComboKey(loadout.GetChampionSlot(other), loadout.GetThroneSlotSkin(other)) != key)
      continue;
    loadout.SetThroneSlot(other, loadout.GetChampionSlot(slot), loadout.GetThroneSlotSkin(slot));
    break;
  }
  loadout.SetThroneSlot(slot, pawnId, skinId);
}

}  // namespace features
