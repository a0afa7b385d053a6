/*
 * Builds and reads both forms of avatar id, finds pictures and names for them, and turns cosmetics
 * into further avatars. Searches go through Find, which walks the avatars vector and returns a
 * pointer into it. AddCosmetics appends to that vector, so pointers taken before it may dangle. It
 * copies from the king, mascots and boats of the catalogues, which have to be filled by then.
 */
#include "content/cosmetics/avatar_database.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/loc_keys.h"

namespace content {

std::string AvatarDatabase::IdFor(int number) { return std::string(IdPrefix) + std::to_string(number); }

std::string AvatarDatabase::IdFor(std::string_view kind, std::string_view sourceId) {
  return base::Format("{0}:{1}", kind, sourceId);
}

// "avatar_12" gives 12, while "boat:radeau" lacks the prefix and gives -1.
int AvatarDatabase::NumberOf(std::string_view id) {
  return id.starts_with(IdPrefix) ? base::ParseNumber<int>(id.substr(IdPrefix.size())).value_or(-1) : -1;
}

std::string AvatarDatabase::NameKey(std::string_view id) { return "avatar." + std::string(id) + ".name"; }

std::string AvatarDatabase::NameOf(std::string_view id) const {
  const AvatarEntry* avatar = Find(id);
  if (avatar && !avatar->label.empty())
    return Localized(avatar->FromCosmetic() ? avatar->labelKey : NameKey(id), avatar->label);
  // Without a label, "avatar_12" falls back to "Avatar 12" and an id without a positive number to
  // the id itself.
  int number = NumberOf(id);
  std::string unnamed = number > 0 ? base::Format(Localized("avatar.name", "Avatar {0}"), number) : std::string(id);
  return Localized(NameKey(id), unnamed);
}

const AvatarEntry* AvatarDatabase::Find(std::string_view id) const {
  auto found = std::ranges::find(avatars, id, &AvatarEntry::id);
  return id.empty() || found == avatars.end() ? nullptr : &*found;
}

SpriteId AvatarDatabase::GetSprite(std::string_view id) const {
  const AvatarEntry* avatar = Find(id);
  return avatar ? avatar->sprite : SpriteId{};
}

SpriteId AvatarDatabase::GetSpriteOrFallback(std::string_view id) const {
  // Contains asks for a picture, not just an entry, so an avatar with an empty sprite also moves
  // on to the fallback.
  if (Contains(id)) return GetSprite(id);
  if (Contains(fallbackAvatarId)) return GetSprite(fallbackAvatarId);
  return avatars.empty() ? SpriteId{} : avatars.front().sprite;
}

void AvatarDatabase::AddCosmetics(const Catalogues& all) {
  auto add = [this](std::string_view kind, base::Name source, SpriteId picture, std::string label, std::string key) {
    avatars.push_back({IdFor(kind, source.Text()), picture, std::string(kind), source.String(), label, key});
  };
  // Without a king pawn no skins are added, but mascots and boats still are.
  if (const PawnSO* king = all.pawns.kingPawn)
    for (const SkinSO& skin : king->skinAssets)
      add(KindSkin, skin.skinId, skin.portraitBronze, skin.displayName,
          LocKeys::SkinName(king->pawnId.Text(), skin.skinId.Text()));
  for (const RidozSO& ridoz : all.ridoz.allReraze)
    add(KindRidoz, ridoz.ridozId, ridoz.portrait, ridoz.displayName, LocKeys::RidozName(ridoz.ridozId.Text()));
  for (const BoatSO& boat : all.boats.allBoats)
    add(KindBoat, boat.boatId, boat.portrait, boat.displayName, LocKeys::BoatName(boat.boatId.Text()));
}

}  // namespace content
