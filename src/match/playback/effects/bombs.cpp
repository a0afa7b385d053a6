#include "match/playback/effects/bombs.h"

namespace match::playback {

using engine::Seconds;

Sequence Bombs::PlayBombCast(core::SpellCastEvent, const content::SpellSO* spell, Damages) {
  co_await Seconds(spell->bombLandedDuration + spell->bombExplosionDuration);
}

Sequence Bombs::PlayBombDetonation(core::SpellCastEvent, const content::SpellSO* spell, Damages) {
  co_await Seconds(spell->bombExplosionDuration);
}

Sequence Bombs::PlayBombTeleport(core::MoveEvent) { co_await Seconds(0.25); }

}  // namespace match::playback
