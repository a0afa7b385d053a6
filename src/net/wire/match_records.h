/*
 * Carries a match from its start over the draft and the turns to its end, and to those who watch
 * it. The beginnings build on each other: SidesOfMatch gives names and looks, DuelBeginning adds
 * the state and the players, and GameStart and GameResume add what is special to each. Small bases
 * such as OfTimer, OfEnd and PlanAnswer do the same for messages that differ only in type. Game
 * states are held through base::Shared, which lets this header do with declarations. Reading goes
 * through ReadMessage, which refuses a message whose states or plans are out of bounds.
 */
#pragma once
// Matches: their draft, their turns, what is heard of the opponent, and watching them. Times are Unix milliseconds on
// the server's clock.

#include "base/shared.h"
#include "core/rules/refusal.h"
#include "net/wire/account_records.h"
#include "net/wire/lenient.h"
#include "net/wire/lobby_records.h"
#include "net/wire/tournament_records.h"

namespace core {
// TurnEvent is only held through std::shared_ptr, for which a declaration is enough.
// CastBacklogTurn keeps PlayerActions by value in a vector, so code that creates or destroys one
// needs the full definition.
struct DraftState;
struct GameState;
struct MultiboardGameState;
struct PlayerActions;
struct TurnEvent;
struct TurnResult;
}  // namespace core

namespace net {

// --- how a match begins -------------------------------------------------------------------------------

// How the two sides present themselves, in the order of their seats.
struct SidesOfMatch {
  // Members come in pairs, one for each side. A new one needs its twin, and both need a place in
  // DescribedFields.
  Text player1Username;
  Text player2Username;
  Text player1KingSkinId;
  Text player2KingSkinId;
  Text player1AvatarId;
  Text player2AvatarId;
  Text player1BorderId;
  Text player2BorderId;
  Text player1NameStyleId;
  Text player2NameStyleId;
  Text player1PlateId;
  Text player2PlateId;
  Text player1RidozId;
  Text player2RidozId;
  Text player1BoatId;
  Text player2BoatId;
  std::optional<VoiceLoadout> player1VoiceLoadout;
  std::optional<VoiceLoadout> player2VoiceLoadout;
  // Declared by hand where other records use FIELDS. DuelBeginning and SpectateStart build their
  // own descriptions on it, so a member that its definition leaves out is lost in GameStart,
  // GameResume and SpectateStart alike.
  static std::span<const base::Field> DescribedFields();
};

struct DuelBeginning : SidesOfMatch {
  Text gameId;
  base::Shared<core::GameState> state;
  Texts playerIds;
  bool vsBotOnDemand = false;
  List<PlayerStatsInfo> playerStats;
  FIELDS_AFTER(SidesOfMatch, DuelBeginning, gameId, state, playerIds, vsBotOnDemand, playerStats)
};

struct GameStart : DuelBeginning {
  static constexpr std::string_view type = "gameStart";
  // If it can't be read it is dropped with a warning in the log, and the match starts without it.
  // As a plain optional it would make the whole message fail.
  Lenient<TournamentLobbyInfo> tournament;
  FIELDS_AFTER(DuelBeginning, GameStart, tournament)
};

struct GameResume : DuelBeginning {  // the answer to who comes back; without a match it tells how his last one ended
  static constexpr std::string_view type = "gameResume";
  bool found = false;
  int phase = 0;
  // The moment from which the deadline below is counted: 1,000,000 here and a deadline of
  // 1,060,000 give the opponent 60 seconds to come back, even if the client's clock is wrong.
  std::int64_t serverNowUtc = 0;
  base::Shared<core::PlayerActions> myActions;
  bool myReady = false;
  Text opponentId;
  bool opponentReady = false;
  int opponentActionCount = 0;
  int opponentSpeed = 0;
  std::int64_t opponentReconnectDeadlineUtc = 0;
  // With found = false, this and forfeitPlayerId are about the match that is over, not about one
  // to resume.
  Text winnerId;
  Text forfeitPlayerId;
  FIELDS_AFTER(DuelBeginning, GameResume, found, phase, serverNowUtc, myActions, myReady, opponentId, opponentReady,
               opponentActionCount, opponentSpeed, opponentReconnectDeadlineUtc, winnerId, forfeitPlayerId)
};

// Stands apart from DuelBeginning, as SidesOfMatch has room for two sides and playerIds here isn't
// bound to that number.
struct TDMultiGameStart {
  static constexpr std::string_view type = "tdMultiGameStart";
  std::string gameId;
  base::Shared<core::GameState> state;  // the player's own board
  std::vector<std::string> playerIds;
  List<PlayerStatsInfo> playerStats;
  // Holds the boards of the match by player id, next to the player's own in state. Both are
  // checked for their bounds on reading.
  base::Shared<core::MultiboardGameState> multiboardState;
  FIELDS(TDMultiGameStart, gameId, state, playerIds, playerStats, multiboardState)
};

// --- the draft ----------------------------------------------------------------------------------------

struct DraftPhaseResult {
  static constexpr std::string_view type = "draftPhaseResult";
  Text gameId;
  base::Shared<core::DraftState> draftState;
  std::int64_t serverNowUtc = 0;
  FIELDS(DraftPhaseResult, gameId, draftState, serverNowUtc)
};

// Has the five fields of DuelBeginning but not the names and looks of SidesOfMatch, so these must
// be kept from an earlier message if they are still to be shown.
struct DraftComplete {
  static constexpr std::string_view type = "draftComplete";
  std::string gameId;
  base::Shared<core::GameState> state;
  Texts playerIds;  // these three for players
  bool vsBotOnDemand = false;
  List<PlayerStatsInfo> playerStats;
  FIELDS(DraftComplete, gameId, state, playerIds, vsBotOnDemand, playerStats)
};

struct DraftWaiting : NoKeys {
  static constexpr std::string_view type = "draftWaiting";
};

// --- turns --------------------------------------------------------------------------------------------

struct OfTimer {
  // The time left is this less serverNowUtc: 1,030,000 less 1,000,000 is 30 seconds. Taking the
  // client's clock instead would shift the countdown by as much as that clock is off. The three
  // messages below share these fields.
  std::int64_t turnDeadlineUtc = 0;
  std::int64_t serverNowUtc = 0;
  int turnNumber = 0;
  FIELDS(OfTimer, turnDeadlineUtc, serverNowUtc, turnNumber)
};
struct GameReady : OfTimer {  // all have seen the intro
  static constexpr std::string_view type = "gameReady";
};
struct TimerStarted : OfTimer {
  static constexpr std::string_view type = "timerStarted";
};
struct TimerSync : OfTimer {
  static constexpr std::string_view type = "timerSync";
};

struct ActionsReceived {
  static constexpr std::string_view type = "actionsReceived";
  int actionCount = 0;
  FIELDS(ActionsReceived, actionCount)
};

struct TurnPlayed {
  static constexpr std::string_view type = "turnResult";
  // ReadMessage looks under this key, and under boardResult and globalEvents, for the events that
  // it logs. Rename one of them and its events vanish from the log.
  base::Shared<core::TurnResult> turnResult;
  int resolutionSpeed = 0;  // at which it should be shown; 0: everybody's own
  FIELDS(TurnPlayed, turnResult, resolutionSpeed)
};

struct TDMultiTurnResult {
  static constexpr std::string_view type = "tdMultiTurnResult";
  Text winnerId;
  base::Shared<core::MultiboardGameState> multiboardState;
  base::Shared<core::TurnResult> boardResult;  // of the player's own board
  // Held by pointer because events are of different types, told apart by their EventType; a vector
  // of plain TurnEvent would cut off what the derived ones add.
  std::vector<std::shared_ptr<core::TurnEvent>> globalEvents;
  FIELDS(TDMultiTurnResult, winnerId, multiboardState, boardResult, globalEvents)
};

struct BoardViewResult {
  static constexpr std::string_view type = "boardViewResult";
  std::string targetPlayerId;
  base::Shared<core::GameState> boardState;
  FIELDS(BoardViewResult, targetPlayerId, boardState)
};

// Shared by the end of a match and by a draft that is given up, so one handler can read the
// outcome of both.
struct OfEnd {
  Text winnerId;
  Text forfeitPlayerId;
  bool isDraw = false;
  FIELDS(OfEnd, winnerId, forfeitPlayerId, isDraw)
};
struct GameEnd : OfEnd {
  static constexpr std::string_view type = "gameEnd";
};
struct DraftForfeit : OfEnd {
  static constexpr std::string_view type = "draftForfeit";
};

struct Pong : NoKeys {
  static constexpr std::string_view type = "pong";
};

// Answers what was asked of a plan, by the id that the question bore.
struct PlanAnswer {
  // Several questions may be open at once, so the answer has to be matched by this and not by the
  // order of arrival.
  Text requestId;
  bool success = false;
  Text message;  // why not, in French whoever reads it
  // The reason in a form that isn't bound to one language. It may be empty even when success is
  // false, so check it before use.
  std::optional<core::RefusalMessage> refusal;
  FIELDS(PlanAnswer, requestId, success, message, refusal)
};
struct ActionResult : PlanAnswer {
  static constexpr std::string_view type = "actionResult";
};
struct CancelResult : PlanAnswer {
  static constexpr std::string_view type = "cancelResult";
};

// --- the opponent -------------------------------------------------------------------------------------

struct OpponentSubmitted : NoKeys {
  static constexpr std::string_view type = "opponentSubmitted";
};
struct OpponentReady : NoKeys {
  static constexpr std::string_view type = "opponentReady";
};
struct OpponentUnready : NoKeys {
  static constexpr std::string_view type = "opponentUnready";
};

struct OpponentActionCount {
  static constexpr std::string_view type = "opponentActionCount";
  // Tells how many actions are planned, not which ones.
  int actionCount = 0;
  FIELDS(OpponentActionCount, actionCount)
};

struct OpponentSpeed {
  static constexpr std::string_view type = "opponentSpeed";
  int speed = 0;
  FIELDS(OpponentSpeed, speed)
};

struct OpponentEmote {
  static constexpr std::string_view type = "opponentEmote";
  Text emoteId;
  std::string senderPlayerId;
  FIELDS(OpponentEmote, emoteId, senderPlayerId)
};

struct OpponentDisconnected {
  static constexpr std::string_view type = "opponentDisconnected";
  std::string gameId;
  std::string playerId;
  std::int64_t serverNowUtc = 0;
  // Measured against serverNowUtc, as in GameResume.
  std::int64_t reconnectDeadlineUtc = 0;
  FIELDS(OpponentDisconnected, gameId, playerId, serverNowUtc, reconnectDeadlineUtc)
};

struct OpponentReconnected {
  static constexpr std::string_view type = "opponentReconnected";
  std::string gameId;
  std::string playerId;
  FIELDS(OpponentReconnected, gameId, playerId)
};

// --- watching -----------------------------------------------------------------------------------------

struct SpectateStart : SidesOfMatch {
  static constexpr std::string_view type = "spectateStart";
  std::string gameId;
  base::Shared<core::GameState> state;
  std::vector<std::string> playerIds;
  Text slot0PlayerId;
  // This and the next two repeat the fields of OfTimer, so that somebody who comes in the middle
  // of a turn has the countdown at once. A change to OfTimer doesn't carry over to here.
  std::int64_t turnDeadlineUtc = 0;
  std::int64_t serverNowUtc = 0;
  int turnNumber = 0;
  bool caster = false;  // sees both players' plans
  Text tournamentId;
  Text tournamentMatchId;
  FIELDS_AFTER(SidesOfMatch, SpectateStart, gameId, state, playerIds, slot0PlayerId, turnDeadlineUtc, serverNowUtc,
               turnNumber, caster, tournamentId, tournamentMatchId)
};

struct SpectateError {
  static constexpr std::string_view type = "spectateError";
  Text reason;
  FIELDS(SpectateError, reason)
};

struct SpectateEnded {
  static constexpr std::string_view type = "spectateEnded";
  Text reason;
  Text winnerId;
  FIELDS(SpectateEnded, reason, winnerId)
};

struct OfPlayer {
  // Watchers follow both sides, so readiness comes with a name here. OpponentReady does without,
  // as a player has one opponent.
  std::string playerId;
  FIELDS(OfPlayer, playerId)
};
struct PlayerReady : OfPlayer {
  static constexpr std::string_view type = "playerReady";
};
struct PlayerUnready : OfPlayer {
  static constexpr std::string_view type = "playerUnready";
};

struct SpectatorSeat {
  // Starts at -1, so that an unfilled record doesn't point to a seat.
  int seatIndex = -1;
  std::string userId;
  std::string pseudo;
  std::string ridozId;
  bool caster = false;
  FIELDS(SpectatorSeat, seatIndex, userId, pseudo, ridozId, caster)
};

struct SpectatorSeats {
  static constexpr std::string_view type = "spectatorSeats";
  // If the third of four seats is broken, the first two are still shown, but the fourth is lost
  // with it.
  Lenient<std::vector<SpectatorSeat>> seats;
  FIELDS(SpectatorSeats, seats)
};

struct SpectatorSeatRefused {
  static constexpr std::string_view type = "spectatorSeatRefused";
  Text reason;
  FIELDS(SpectatorSeatRefused, reason)
};

struct SpectatorEmote {
  static constexpr std::string_view type = "spectatorEmote";
  Text emoteId;
  int seatIndex = -1;
  FIELDS(SpectatorEmote, emoteId, seatIndex)
};

struct CastBacklogTurn {  // for casters who come late
  static constexpr std::string_view type = "castBacklogTurn";
  std::string gameId;
  base::Shared<core::TurnResult> turnResult;
  // The plans for this turn, by value. On reading each is checked for its bounds, and one bad plan
  // makes the whole message fail.
  std::vector<core::PlayerActions> castActions;
  int turnNumber = 0;
  FIELDS(CastBacklogTurn, gameId, turnResult, castActions, turnNumber)
};

}  // namespace net
