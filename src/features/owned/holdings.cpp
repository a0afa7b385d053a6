/*
 * Answers what the player has and may wear, from the catalogue, the network's ownership data and
 * the stored loadout. The checks build on one another: CanWear and IsInFreeRotation go through
 * Owns, which counts everything as owned while IsOffline holds.
 */
#include "features/owned/holdings.h"

#include "content/catalogues.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager, net::Ownership;

bool Holdings::IsHidden(const Champion& champion) {
  return NetworkManager::Instance().champions.IsHiddenInCollection(champion.pawnId.Text());
}

std::vector<const Holdings::Champion*> Holdings::Listed() {
  std::vector<const Champion*> listed;
  // The catalogue may hold null entries, so that test comes first. The king is left out here.
  for (const Champion* champion : content::Get().pawns.allPawns)
    if (champion && !champion->isKing && champion->showInCollection && !IsHidden(*champion)) listed.push_back(champion);
  return listed;
}

// An inventory that was loaded still counts after the connection is lost; without one, nothing is
// locked.
bool Holdings::IsOffline() { return !menu::IsOnline() && !NetworkManager::Instance().ownership.InventoryLoaded(); }

bool Holdings::Owns(bool (Ownership::*owns)(const std::string&) const, base::Name id) {
  return IsOffline() || (NetworkManager::Instance().ownership.*owns)(id.String());
}

bool Holdings::Owns(const Champion& champion) { return Owns(&Ownership::IsPawnOwned, champion.pawnId); }

bool Holdings::IsInFreeRotation(const Champion& champion) {
  // An owned champion doesn't count as free, and offline none does, as all are owned.
  return !Owns(champion) && NetworkManager::Instance().ownership.IsPawnInFreeRotation(champion.pawnId.String());
}

std::string Holdings::FreeBadge(const Champion& champion) {
  return ui::Loc::TOr(ui::LocFormat::Gendered("collection.free_badge", champion.IsFeminine()), "GRATUIT");
}

bool Holdings::CanWear(const Champion& champion, const content::SkinSO& skin) {
  // The default skin comes with the champion; any other must be owned as well as the champion.
  return Owns(champion) && (&skin == champion.DefaultSkin() || Owns(&Ownership::IsSkinOwned, skin.skinId));
}

const content::SkinSO* Holdings::WornSkin(const Champion& champion) {
  return champion.GetSkin(Loadout().GetChampionSkin(champion.pawnId.String()));
}

}  // namespace features
