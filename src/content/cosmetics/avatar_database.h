#pragma once
// The pictures that stand for players: numbered ones, "avatar_12", and those of cosmetics, "boat:radeau".

#include <string>
#include <vector>

#include "content/asset_ids.h"

namespace content {

struct Catalogues;

struct AvatarEntry {
  std::string id;
  SpriteId sprite;
  std::string kind;  // of the cosmetic that it shows, like the next one
  std::string sourceId;
  std::string label;  // its name in French
  std::string labelKey;
  FIELDS(AvatarEntry, id, sprite, kind, sourceId, label, labelKey)

  bool FromCosmetic() const { return !kind.empty(); }
};

struct AvatarDatabase {
  static constexpr std::string_view IdPrefix = "avatar_", KindSkin = "skin", KindRidoz = "ridoz", KindBoat = "boat";

  std::vector<AvatarEntry> avatars;
  std::string fallbackAvatarId = "avatar_234";
  TemplateId pickerPrefab, pickerPrefabMobile, notificationPipPrefab;
  SpriteId circleMaskSprite, ringSprite, editIconSprite;
  FIELDS(AvatarDatabase, avatars, fallbackAvatarId, pickerPrefab, pickerPrefabMobile, notificationPipPrefab,
         circleMaskSprite, ringSprite, editIconSprite)

  static std::string IdFor(int number);
  static std::string IdFor(std::string_view kind, std::string_view sourceId);
  static int NumberOf(std::string_view id);  // -1 for one without a number
  static std::string NameKey(std::string_view id);
  std::string NameOf(std::string_view id) const;  // in the player's language

  const AvatarEntry* Find(std::string_view id) const;  // of two with one id the first counts
  SpriteId GetSprite(std::string_view id) const;
  SpriteId GetSpriteOrFallback(std::string_view id) const;
  bool Contains(std::string_view id) const { return !GetSprite(id).Empty(); }

  void AddCosmetics(const Catalogues& all);  // every king skin, mascot and boat is an avatar too
};

}  // namespace content
