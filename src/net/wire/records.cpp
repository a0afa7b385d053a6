// What the records of this folder work out from their fields.

#include "base/maths.h"
#include "base/text.h"
#include "net/wire/account_records.h"
#include "net/wire/achievement_records.h"
#include "net/wire/match_records.h"
#include "net/wire/profile_records.h"
#include "net/wire/puzzle_records.h"
#include "net/wire/tournament_records.h"

namespace net {

// FIELDS_OF defines the description that a record such as `PlayerProfileInfo` declares as
// `DescribedFields`. A field added to such a record has to be added to its list as well, or it is
// neither read nor written.
FIELDS_OF(ProfileResult, username, hasProfile, isGuest, termsVersion, ageBracket, hasSeenOnboarding, level, xp,
          xpForNextLevel, eloRating, gold, diamonds, avatarId, borderId, nameStyleId, plateId, kingSkinId, ridozId,
          boatId, selectedEmoteIds, startEmoteId, deathEmoteId, duelEmoteId, killEmoteId, selectedChampions,
          selectedChampionSkins, selectedChampionSlotSkins, voiceLoadout, chosenAt, completedPuzzles, completedTDLevels)

FIELDS_OF(SidesOfMatch, player1Username, player2Username, player1KingSkinId, player2KingSkinId, player1AvatarId,
          player2AvatarId, player1BorderId, player2BorderId, player1NameStyleId, player2NameStyleId, player1PlateId,
          player2PlateId, player1RidozId, player2RidozId, player1BoatId, player2BoatId, player1VoiceLoadout,
          player2VoiceLoadout)

FIELDS_OF(PlayerProfileInfo, userId, isSelf, username, avatarId, borderId, nameStyleId, plateId, kingSkinId, ridozId,
          boatId, throneChampions, throneSkins, level, xp, xpForNextLevel, createdAt, playSeconds, online, titleId,
          showcase, unlockedPawns, unlockedItems, eloRating, rank, totalRanked, seasonWins, seasonLosses, seasonDraws,
          games, wins, draws, losses, bestStreak, currentStreak, avgTurns, form, champions, eloSeries, seasons)

FIELDS_OF(TournamentSummaryInfo, tournamentId, name, description, status, format, nameI18n, descriptionI18n,
          loserBracket, groupStage, swissRounds, currentSwissRound, startAt, maxPlayers, playerCount, registered,
          eliminated, registrationOpensAt, startWhenFull, finalRank, finalRankTo, prepDelaySec, betweenGamesDelaySec,
          turnDurationSec, bo, rewards, estimatedDurationMin, botFill, prestige, theme, isPrivate, highlightItemId,
          highlightTextI18n, liveMatchCount, activeMatchId, isCaster, serverNow)

FIELDS_OF(TournamentMatchInfo, matchId, stage, round, index, group, wave, p1, p2, p1From, p2From, bo, score1, score2,
          status, winnerId, forfeit, doubleForfeit, skipped, lobbyDeadline, present1, present2, ready1, ready2,
          gameNumber, currentGameId, livePhase, liveTurn, spectatable)

bool PuzzleCampaignInfo::CountsCompletions() const { return base::EqualAnyCase(metric, "completions"); }

// Gives the last level reached, or the first while none is. With three levels, `level` 0 and 1
// give index 0, 2 gives 1, and 5 is held at 2. An empty list has to leave first, since the upper
// bound would be -1. The pointer leads into `levels` and lasts until that list changes.
const AchievementLevelEntry* AchievementEntry::Shown() const {
  if (levels.empty()) return nullptr;
  return &levels[static_cast<std::size_t>(base::Clamp(level - 1, 0, static_cast<int>(levels.size()) - 1))];
}

// `level` counts what is reached, so as an index it is the one after: with `level` 1 of three,
// index 1 is the second. A negative value would turn into a huge index in the cast. `IsMaxed` must
// hold once `level` reaches the size of `levels`, also for an empty list, or this reads past the
// end.
const AchievementLevelEntry* AchievementEntry::Next() const {
  return level >= 0 && !IsMaxed() ? &levels[static_cast<std::size_t>(level)] : nullptr;
}

// 0 stands for not unlocked. `Shown` is tested too, as it gives null when there are no levels.
std::int64_t AchievementEntry::LastUnlockedAt() const { return IsUnlocked() && Shown() ? Shown()->unlockedAt : 0; }

}  // namespace net
