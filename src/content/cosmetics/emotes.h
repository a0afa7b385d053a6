/*
 * Holds the emotes with their pictures and sounds and finds them by id, with no default put in
 * place of a failed search.
 */
#pragma once
// What mascots say without words.

#include "content/cosmetics/cosmetic_rarity.h"
#include "content/lookup.h"
#include "content/sound_entry.h"

namespace content {

struct EmoteSO {
  base::Name emoteId;
  std::string emoteName;
  CosmeticRarity rarity = CosmeticRarity::Common;
  SpriteId icon;
  std::string attachmentName;  // of the mascot's skeleton
  ClipId sound;
  FIELDS(EmoteSO, emoteId, emoteName, rarity, icon, attachmentName, sound)
};

class EmoteDatabase {
 public:
  std::vector<EmoteSO> allEmotes;
  FIELDS(EmoteDatabase, allEmotes)

  const EmoteSO* GetById(base::Name id) const { return _lookup.Find(id, allEmotes, &EmoteSO::emoteId); }
  const std::vector<EmoteSO>& GetAll() const { return allEmotes; }

 private:
  // GetById passes it the vector and the member to compare at each search.
  Lookup<EmoteSO> _lookup;
};

}  // namespace content
