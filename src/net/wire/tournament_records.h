/*
 * Plain data for tournaments, built up in layers: a summary, its players, matches and standings
 * make a detail, while lobbies and results carry a match together with what one player needs to
 * see. The message structs near the end mostly wrap these layers and give them a `type`, though
 * two of the layered records are messages by themselves. Records that hold moments to count down
 * to also carry `serverNow`, so that a reader can measure against the server's clock instead of
 * its own.
 */
#pragma once
// Tournaments, their matches and lobbies. Times are Unix milliseconds on the server's clock.

#include <cstdint>
#include <map>

#include "core/model/action.h"
#include "net/wire/absent.h"
#include "net/wire/lobby_records.h"
#include "net/wire/prizes.h"

namespace net {

using Translations = std::map<std::string, std::string>;  // by language code

// Nine numbers for the six stage names of a match, so a stage alone doesn't pick one. A "swiss"
// match, for example, may fall under `swiss` or `swissLastRound`, depending on its round.
struct TournamentBoInfo {  // games of a series, by stage
  int swiss = 0;
  int swissLastRound = 0;
  int group = 0;
  int upper = 0;
  int semiFinal = 0;
  int upperFinal = 0;
  int lower = 0;
  int lowerFinal = 0;
  int grandFinal = 0;
  FIELDS(TournamentBoInfo, swiss, swissLastRound, group, upper, semiFinal, upperFinal, lower, lowerFinal, grandFinal)
};

using TournamentRewardTierInfo = RankPrizes;

struct TournamentSummaryInfo {
  std::string tournamentId;
  std::string name;  // in French, like the description
  std::string description;
  std::string status;  // "registration", "running", "finished" or "cancelled"
  std::string format;  // "swiss", else elimination
  Translations nameI18n;
  Translations descriptionI18n;
  bool loserBracket = false;
  bool groupStage = false;
  int swissRounds = 0;
  int currentSwissRound = 0;
  // Needs 64 bits: present-day Unix milliseconds are above 1,700,000,000,000, while a 32-bit int
  // ends near 2,147,000,000.
  std::int64_t startAt = 0;
  int maxPlayers = 0;
  int playerCount = 0;
  bool registered = false;
  bool eliminated = false;
  std::int64_t registrationOpensAt = 0;
  bool startWhenFull = false;
  // Zero until there is a place. TierFor turns down ranks below 1, so a player without a place
  // finds no prize tier.
  int finalRank = 0;
  int finalRankTo = 0;
  // Delays and turns are in seconds and the estimated duration is in minutes, while the moments
  // are in milliseconds. A delay of 90 has to become 90,000 before it is added to `startAt`.
  int prepDelaySec = 0;
  int betweenGamesDelaySec = 0;
  int turnDurationSec = 0;
  TournamentBoInfo bo;
  // The order matters, because TierFor returns the first tier that fits. With tiers 1 to 1, 2 to 4
  // and 5 to 0, rank 3 gets the second and rank 9 the third, since a last place below 1 leaves the
  // tier open. An open tier from 1 placed first would hide all those behind it.
  std::vector<TournamentRewardTierInfo> rewards;
  int estimatedDurationMin = 0;
  bool botFill = false;
  int prestige = 0;
  std::string theme;
  bool isPrivate = false;
  std::string highlightItemId;
  Translations highlightTextI18n;
  int liveMatchCount = 0;
  std::string activeMatchId;
  bool isCaster = false;
  // The moment to subtract from the others: with `startAt` at 1,060,000 and this at 1,000,000, the
  // start is 60 seconds away, whatever the reader's own clock says.
  std::int64_t serverNow = 0;
  // Declared without the FIELDS macro, so the list of fields is in this function's definition. A
  // member added above isn't described until it is added there too.
  static std::span<const base::Field> DescribedFields();
};

struct TournamentPlayerInfo {
  std::string userId;
  std::string pseudo;
  int seed = 0;
  std::string group;
  bool eliminated = false;
  bool disqualified = false;
  int finalRank = 0;
  int finalRankTo = 0;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  FIELDS(TournamentPlayerInfo, userId, pseudo, seed, group, eliminated, disqualified, finalRank, finalRankTo, avatarId,
         borderId, nameStyleId)
};

// The state of one match as everybody sees it, with nothing that depends on the viewer. That is
// why lobbies and results can embed it unchanged and put the viewer's side next to it.
struct TournamentMatchInfo {
  std::string matchId;
  std::string stage;  // "swiss", "group", "upper", "lower", "final" or "final2"
  int round = 0;
  int index = 0;
  std::string group;
  int wave = 0;
  std::string p1;  // "BYE" is nobody
  std::string p2;
  std::string p1From;
  std::string p2From;
  int bo = 0;
  int score1 = 0;
  int score2 = 0;
  std::string status;  // "pending", "lobby", "ingame" or "done"
  std::string winnerId;
  bool forfeit = false;
  bool doubleForfeit = false;
  bool skipped = false;
  std::int64_t lobbyDeadline = 0;
  bool present1 = false;
  bool present2 = false;
  bool ready1 = false;
  bool ready2 = false;
  int gameNumber = 0;
  std::string currentGameId;
  std::string livePhase;
  int liveTurn = 0;
  bool spectatable = false;
  static std::span<const base::Field> DescribedFields();
};

struct SwissStandingInfo {
  std::string userId;
  int wins = 0;
  int losses = 0;
  int buchholz = 0;
  int seed = 0;
  bool hadBye = false;
  bool disqualified = false;
  FIELDS(SwissStandingInfo, userId, wins, losses, buchholz, seed, hadBye, disqualified)
};

struct GroupStandingInfo {
  std::string userId;
  std::string group;
  int wins = 0;
  int losses = 0;
  int gameDiff = 0;
  int turnDiff = 0;
  int seed = 0;
  int place = 0;
  bool disqualified = false;
  FIELDS(GroupStandingInfo, userId, group, wins, losses, gameDiff, turnDiff, seed, place, disqualified)
};

// Standings name players by `userId` alone, so their names and looks have to be found in `players`
// of the same detail.
struct TournamentDetailInfo {
  TournamentSummaryInfo summary;
  std::vector<TournamentPlayerInfo> players;
  std::vector<TournamentMatchInfo> matches;
  List<SwissStandingInfo> swissStandings;
  List<GroupStandingInfo> groupStandings;
  int upperRounds = 0;
  int lowerRounds = 0;
  FIELDS(TournamentDetailInfo, summary, players, matches, swissStandings, groupStandings, upperRounds, lowerRounds)
};

// FIELDS_AFTER names the base as well, because the look inherited from LobbyLook is part of this
// record. A plain FIELDS list of these six members would leave it out.
struct TournamentLobbyPlayerInfo : LobbyLook {
  std::string userId;
  std::string pseudo;
  bool present = false;
  bool ready = false;
  int wins = 0;
  int losses = 0;
  FIELDS_AFTER(LobbyLook, TournamentLobbyPlayerInfo, userId, pseudo, present, ready, wins, losses)
};

// Made for one player, named by `you`. The two players of a match therefore need a copy each, even
// though the rest of the lobby may be the same.
struct TournamentLobbyInfo {
  std::string tournamentId;
  std::string tournamentName;
  Translations tournamentNameI18n;
  std::string format;
  TournamentMatchInfo match;
  TournamentLobbyPlayerInfo p1;
  TournamentLobbyPlayerInfo p2;
  int upperRounds = 0;
  int lowerRounds = 0;
  int swissRounds = 0;
  int turnDurationSec = 0;
  int prestige = 0;
  std::int64_t serverNow = 0;
  std::string you;  // whom it was made for
  FIELDS(TournamentLobbyInfo, tournamentId, tournamentName, tournamentNameI18n, format, match, p1, p2, upperRounds,
         lowerRounds, swissRounds, turnDurationSec, prestige, serverNow, you)
};

// A result told from one player's side around a neutral match. With `score1` at 2, `score2` at 1
// and `youAreP1` false, the reader won 1 game and the opponent 2; reading the scores without
// `youAreP1` would swap them for one of the two players.
struct TournamentMatchResultInfo {
  std::string tournamentId;
  std::string tournamentName;
  Translations tournamentNameI18n;
  std::string format;
  TournamentMatchInfo match;  // after the game
  std::string outcome;
  bool youAreP1 = false;
  std::string lastGameWinnerId;
  bool lastGameForfeit = false;
  int wins = 0;
  int losses = 0;
  int rank = 0;
  int rankTo = 0;
  int totalPlayers = 0;
  std::string opponentPseudo;
  std::string nextMatchId;
  std::string nextStage;
  int nextRound = 0;
  int upperRounds = 0;
  int lowerRounds = 0;
  int swissRounds = 0;
  std::int64_t serverNow = 0;
  FIELDS(TournamentMatchResultInfo, tournamentId, tournamentName, tournamentNameI18n, format, match, outcome, youAreP1,
         lastGameWinnerId, lastGameForfeit, wins, losses, rank, rankTo, totalPlayers, opponentPseudo, nextMatchId,
         nextStage, nextRound, upperRounds, lowerRounds, swissRounds, serverNow)
};

// Has its own `type`, so it is sent as it stands, unlike TournamentMatchResultInfo, which travels
// inside TournamentMatchResult.
struct TournamentFinishedInfo {
  static constexpr std::string_view type = "tournamentFinished";
  static constexpr bool writesDefaults = true;
  std::string tournamentId;
  std::string name;
  Translations nameI18n;
  int rank = 0;
  int rankTo = 0;
  int totalPlayers = 0;
  int gold = 0;
  int diamonds = 0;
  int xp = 0;
  int chestCount = 0;
  std::vector<std::string> chestIds;
  std::vector<std::string> items;
  FIELDS(TournamentFinishedInfo, tournamentId, name, nameI18n, rank, rankTo, totalPlayers, gold, diamonds, xp,
         chestCount, chestIds, items)
};

struct CasterActionsInfo {
  static constexpr std::string_view type = "casterActions";
  static constexpr bool writesDefaults = true;
  std::string gameId;
  std::string playerId;
  int turnNumber = 0;
  core::PlayerActions actions;
  // Has three states: not given, false and true. Testing the optional itself asks just whether a
  // value was given, so a given false would pass as true unless the value is read too.
  std::optional<bool> ready;
  FIELDS(CasterActionsInfo, gameId, playerId, turnNumber, actions, ready)
};

// --- messages -----------------------------------------------------------------------------------------

struct TournamentList {
  static constexpr std::string_view type = "tournamentList";
  std::vector<TournamentSummaryInfo> tournaments;
  // Empty when no lobby waits for the player. Otherwise it holds the whole lobby, so the reader
  // needs no second message to show it.
  std::optional<TournamentLobbyInfo> activeLobby;  // where the player is waited for
  FIELDS(TournamentList, tournaments, activeLobby)
};

struct TournamentDetail {
  static constexpr std::string_view type = "tournamentDetail";
  // Empty when there is nothing to show, so it has to be tested before use; `error` then has room
  // for the reason.
  std::optional<TournamentDetailInfo> detail;
  Text error;
  FIELDS(TournamentDetail, detail, error)
};

struct TournamentRegistration {
  static constexpr std::string_view type = "tournamentRegistration";
  static constexpr bool writesDefaults = true;
  bool success = false;
  std::string tournamentId;
  // Spelled with a capital because `register` is a reserved word in C++. Read it together with
  // `success`: false there and true here means that signing up failed.
  bool Register = false;  // what was asked
  Text error;
  std::optional<TournamentSummaryInfo> summary;
  FIELDS(TournamentRegistration, success, tournamentId, Register, error, summary)
};

struct TournamentStarted {
  static constexpr std::string_view type = "tournamentStarted";
  std::string tournamentId;
  std::string name;
  FIELDS(TournamentStarted, tournamentId, name)
};

// The shared body of the two lobby messages, which differ in their `type` alone. Code that takes
// this base can handle both.
struct OfTournamentLobby {
  TournamentLobbyInfo lobby;
  FIELDS(OfTournamentLobby, lobby)
};
struct TournamentMatchReady : OfTournamentLobby {
  static constexpr std::string_view type = "tournamentMatchReady";
};
struct TournamentLobbyState : OfTournamentLobby {
  static constexpr std::string_view type = "tournamentLobbyState";
};

struct TournamentLobbyError {
  static constexpr std::string_view type = "tournamentLobbyError";
  std::string error;
  FIELDS(TournamentLobbyError, error)
};

struct TournamentMatchResult {
  static constexpr std::string_view type = "tournamentMatchResult";
  TournamentMatchResultInfo result;
  FIELDS(TournamentMatchResult, result)
};

}  // namespace net
