#include "match/orchestration/turns/resolution_speed.h"

#include <algorithm>

#include "base/storage.h"
#include "match/playback/animation_player.h"

namespace match {
namespace {

constexpr std::string_view SpeedSetting = "Quenvale.ResolutionSpeedIndex";

}  // namespace

int ResolutionSpeed::StoredIndex() const {
  return std::clamp(base::StoredSettings().Int(SpeedSetting), 0, static_cast<int>(std::size(Options)) - 1);
}

void ResolutionSpeed::CyclePuzzleSpeed() {
  constexpr int count = std::size(Options);
  if (_match.isLiveSpectator) {
    SpectatorIndex = (SpectatorIndex + 1) % count;
    if (_match.IsResolving && !_match.isReplayingHistory) engine::SetTimeScale(SpectatorResolutionSpeed());
    return;
  }
  base::StoredSettings().SetInt(SpeedSetting, (StoredIndex() + 1) % count);
  base::StoredSettings().Flush();
  if (_match.TurnSubmitted) engine::SetTimeScale(PuzzleSpeedMultiplier());
}

// A solo match goes at its own pace until the player asks for another during the turn.
float ResolutionSpeed::SpeedOfNextTurn() const { return _match.isLiveSpectator ? SpectatorResolutionSpeed() : 1; }

void ResolutionSpeed::SkipResolution() {
  if (!_match.TurnSubmitted) return;
  if (_match.animations) _match.animations->RequestCancel();
  WasSkipped = true;
  engine::SetTimeScale(100);
}

}  // namespace match
