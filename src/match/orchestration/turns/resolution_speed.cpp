/*
 * Chooses the time scale at which turns are played and changes it when the player asks. A live
 * spectator's choice lives in SpectatorIndex, a player's in the stored settings. SpeedOfNextTurn
 * gives the scale at the start of a turn, while the other methods act on one that is already
 * running.
 */
#include "match/orchestration/turns/resolution_speed.h"

#include <algorithm>

#include "base/storage.h"
#include "match/playback/animation_player.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {
namespace {

constexpr std::string_view SpeedSetting = "Quenvale.ResolutionSpeedIndex";

}  // namespace

int ResolutionSpeed::StoredIndex() const {
  // Keeps a stored value inside Options: with three entries, 7 becomes 2 and -1 becomes 0.
  return std::clamp(base::StoredSettings().Int(SpeedSetting), 0, static_cast<int>(std::size(Options)) - 1);
}

void ResolutionSpeed::CyclePuzzleSpeed() {
  constexpr int count = std::size(Options);
  if (_match.isLiveSpectator) {
    // The remainder wraps the choice around: 1, 3, 5, then 1 again.
    SpectatorIndex = (SpectatorIndex + 1) % count;
    if (_match.IsResolving && !_match.isReplayingHistory) engine::SetTimeScale(SpectatorResolutionSpeed());
    return;
  }
  base::StoredSettings().SetInt(SpeedSetting, (StoredIndex() + 1) % count);
  base::StoredSettings().Flush();
  if (_match.IsOnlineDuel()) {
    // A duel changes pace through the agreed speed, never by the own choice alone.
    AnnounceResolutionSpeed();
    ApplyLiveOnlineResolutionSpeed();
  } else if (_match.TurnSubmitted) {
    engine::SetTimeScale(PuzzleSpeedMultiplier());
  }
}

void ResolutionSpeed::AnnounceResolutionSpeed() const {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (_match.IsOnlineDuel()) network.match.SendResolutionSpeed(static_cast<int>(PuzzleSpeedMultiplier()));
}

// The slower one of both players decides.
void ResolutionSpeed::ApplyLiveOnlineResolutionSpeed() const {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (!_match.IsOnlineDuel() || !_match.IsResolving || _match.isReplayingHistory || WasSkipped) return;
  // With 5 here and 3 there the turn runs at 3. A value of 0 or less leaves the scale as it is.
  if (int theirs = network.match.OpponentResolutionSpeed(); theirs > 0)
    engine::SetTimeScale(std::min(PuzzleSpeedMultiplier(), static_cast<float>(theirs)));
}

// A solo match goes at its own pace until the player asks for another during the turn.
float ResolutionSpeed::SpeedOfNextTurn() const {
  if (_match.isLiveSpectator) return IsCatchingUp ? Options[2] : SpectatorResolutionSpeed();
  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (!_match.IsOnlineMode()) return 1;
  // A speed below 1 counts as none agreed.
  if (int agreed = network.match.LastResolutionSpeed(); agreed >= 1) return static_cast<float>(agreed);
  return network.match.VsBotOnDemand() ? PuzzleSpeedMultiplier() : 1;
}

void ResolutionSpeed::SkipResolution() {
  if (!_match.TurnSubmitted) return;
  if (_match.animations) _match.animations->RequestCancel();
  // Keeps ApplyLiveOnlineResolutionSpeed from slowing the skipped turn down again; PlayTurn clears
  // it for the next one.
  WasSkipped = true;
  engine::SetTimeScale(100);
}

}  // namespace match
