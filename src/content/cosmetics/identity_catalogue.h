#pragma once
// What surrounds a player's name: avatar borders, name styles and plates.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "content/cosmetics/cosmetic_rarity.h"

namespace content {

struct IdentityItem {
  std::string Kind;  // "simple", as in the names of its art
  CosmeticRarity Rarity = CosmeticRarity::Common;
  bool Tournament = false;   // only to be won there
  bool KillTheKing = false;  // the same in the campaign
  std::string FrenchName;
  FIELDS(IdentityItem, Kind, Rarity, Tournament, KillTheKing, FrenchName)

  std::string Id;  // "border_simple"
  std::string_view locKind;

  bool Exclusive() const { return Tournament || KillTheKing; }
  std::string Name() const;
};

struct IdentityCatalogue {
  std::string_view Prefix, locKind;
  std::vector<IdentityItem> All;  // as screens list them
  FIELDS(IdentityCatalogue, All)

  void NameItems();  // once they are read
  const IdentityItem* Get(std::string_view id) const;
  const std::string& FallbackId() const { return All.front().Id; }  // of players who wear nothing known
  bool HasForm(std::string_view id) const { return id.starts_with(Prefix); }
};

const IdentityCatalogue& AvatarBorderCatalog();
const IdentityCatalogue& NameStyleCatalog();
const IdentityCatalogue& PlateCatalog();

// Some avatars show another cosmetic: "skin:", "ridoz:" or "boat:" and its id.
struct AvatarSource {
  std::string_view kind;
  std::string_view id;
};
std::optional<AvatarSource> SplitAvatarId(std::string_view avatarId);

}  // namespace content
