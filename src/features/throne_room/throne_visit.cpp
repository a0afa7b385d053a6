#include "features/throne_room/throne_visit.h"

#include "core/rules/cosmetic_defaults.h"
#include "features/profile/profile_champions.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "net/wire/profile_records.h"

namespace features {

ThroneVisit ThroneVisit::Of(const net::PlayerProfileInfo& profile) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  ThroneVisit visit{.username = profile.username,
                    .kingSkinId = profile.kingSkinId,
                    .ridozId = profile.ridozId,
                    .boatId = profile.boatId,
                    .champions = profile.throneChampions.value_or(std::vector<std::string>()),
                    .skins = profile.throneSkins.value_or(std::vector<std::string>()),
                    .pawns = {profile.unlockedPawns.begin(), profile.unlockedPawns.end()},
                    .items = {profile.unlockedItems.begin(), profile.unlockedItems.end()},
                    .userId = profile.userId,
                    .avatarId = profile.avatarId,
                    .borderId = network.ownership.ResolveBorderId(profile.borderId),
                    .nameStyleId = network.ownership.ResolveNameStyleId(profile.nameStyleId),
                    .plateId = network.ownership.ResolvePlateId(profile.plateId),
                    .level = profile.level,
                    .elo = profile.eloRating};
  visit.championsOwned = ProfileChampions::CountChampions(profile.unlockedPawns);
  visit.championsTotal = static_cast<int>(ProfileChampions::PlayableChampionIds().size());
  return visit;
}

std::string ThroneVisit::ChampionAt(int slot) const {
  bool isSet = slot >= 0 && slot < std::ssize(champions) && !champions[slot].empty();
  if (!isSet) return net::LoadoutStore::DefaultChampionAt(slot);
  return champions[slot] == net::LoadoutStore::EmptyThroneSlot ? "" : champions[slot];
}

std::string ThroneVisit::SkinAt(int slot) const { return slot >= 0 && slot < std::ssize(skins) ? skins[slot] : ""; }

bool ThroneVisit::OwnsSkin(const std::string& skinId) const {
  return core::CosmeticDefaults::IsDefaultSkin(skinId) || items.contains(skinId);
}

}  // namespace features
