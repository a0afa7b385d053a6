/*
 * Describes the sound slots as fields and derives default clip paths from their names: an unset
 * duelWin becomes "sounds/duelWin".
 */
#include "content/game_sound_database.h"

namespace content {

FIELDS_OF(GameSoundDatabase, SOUND_SLOTS, moveSwooshes, introCometSpawnLocal, duelClashDelay, duelWinDelay,
          duelDrawDelay)

void GameSoundDatabase::UseRecordedSounds() {
  // Lists and delays fail the type test and stay untouched.
  for (const base::Field& field : DescribedFields())
    if (field.type == &base::typeOf<SoundEntry>)
      if (auto& slot = *static_cast<SoundEntry*>(field.In(this)); !slot.clip)
        slot.clip = "sounds/" + std::string(field.name);
}

}  // namespace content
