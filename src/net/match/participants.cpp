/*
 * Sorts the two numbered sides of a match into local player and opponent, and keeps player records
 * by user id for later lookup.
 */
#include "net/match/participants.h"

#include "net/wire/match_records.h"

namespace net {

void Participants::TakeSeats(const SidesOfMatch& sides, bool isLocalFirst) {
  // Filled by position, so the order must follow the fields of Participant. Neighbours are of the
  // same type, and two swapped ids would still compile.
  Participant first{sides.player1Username, sides.player1KingSkinId,  sides.player1AvatarId,
                    sides.player1BorderId, sides.player1NameStyleId, sides.player1PlateId,
                    sides.player1RidozId,  sides.player1BoatId,      sides.player1VoiceLoadout};
  Participant second{sides.player2Username, sides.player2KingSkinId,  sides.player2AvatarId,
                     sides.player2BorderId, sides.player2NameStyleId, sides.player2PlateId,
                     sides.player2RidozId,  sides.player2BoatId,      sides.player2VoiceLoadout};
  // With isLocalFirst false, player 2 becomes Local and player 1 Opponent. Both are replaced
  // whole, so nothing of the previous match remains.
  Local = isLocalFirst ? first : second;
  Opponent = isLocalFirst ? second : first;
}

void PlayerStats::CachePlayerStats(const std::vector<PlayerStatsInfo>& stats) {
  for (const PlayerStatsInfo& player : stats)
    if (!player.userId.empty()) _byUser[player.userId] = player;
}

const PlayerStatsInfo* PlayerStats::GetPlayerStats(const std::string& userId) const {
  auto found = _byUser.find(userId);
  return found == _byUser.end() ? nullptr : &found->second;
}

}  // namespace net
