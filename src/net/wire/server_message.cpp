/*
 * Reads and writes the flat record in which server messages come. `ReadMessage` parses the text,
 * logs the events of a turn, fills the fields from the tree, keeps the text in `rawJson` and at
 * last lets `CheckMatch` test the bounds of what a match works with. `WriteMessage` goes the other
 * way over the same list of fields, and leaves out what equals a fresh record.
 */
#include "net/wire/server_message.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/bounds.h"
#include "core/model/multiboard_state.h"
#include "core/model/server_records.h"

namespace net {

// `WriteMessage` writes keys in this order, so `type` has to stay first. `rawJson` isn't listed,
// which keeps it from being read or written as a key.
FIELDS_OF(ServerMessage, type, requestId, success, message, error, code, status, reason, gameId, playerId, opponentId,
          winnerId, state, turnResult, castActions, actionCount, draftState, forfeitPlayerId, isDraw, speed,
          resolutionSpeed, playerIds, vsBotOnDemand, slot0PlayerId, mode, phase, emoteId, seatIndex, senderPlayerId,
          found, turnDeadlineUtc, serverNowUtc, turnNumber, caster, tournamentId, tournamentMatchId, playerStats,
          myActions, myReady, opponentReady, opponentActionCount, opponentSpeed, opponentReconnectDeadlineUtc,
          reconnectDeadlineUtc, player1Username, player2Username, player1KingSkinId, player2KingSkinId, player1AvatarId,
          player2AvatarId, player1BorderId, player2BorderId, player1NameStyleId, player2NameStyleId, player1PlateId,
          player2PlateId, player1RidozId, player2RidozId, player1BoatId, player2BoatId, player1VoiceLoadout,
          player2VoiceLoadout, multiboardState, boardResult, globalEvents, targetPlayerId, boardState, lobbyId,
          lobbyState, hostUserId, hostUsername, guestUserId, guestUsername, gameMode, turnDurationSeconds, noTurnLimit,
          acceptedUserIds, declinedUserIds, deadlineUnixMs, missing, targetUserId, targetUsername, fromUserId,
          fromUsername, fromAvatarId, username, hasProfile, available, until, scope, termsVersion, ageBracket,
          hasSeenOnboarding, compatible, minVersion, userId, kingSkinId, ridozId, boatId, avatarId, borderId,
          nameStyleId, plateId, selectedEmoteIds, startEmoteId, deathEmoteId, duelEmoteId, killEmoteId,
          selectedChampions, selectedChampionSkins, selectedChampionSlotSkins, voiceLoadout, voiceSlots, voicePawnId,
          unlockedPawns, unlockedItems, freeAvatars, freeBorders, secretBorders, freeNameStyles, secretNameStyles,
          freePlates, secretPlates, freeVoices, secretVoices, defaultAvatarId, defaultBorderId, defaultNameStyleId,
          defaultPlateId, hiddenChampions, allowedHiddenChampions, gold, diamonds, goldEarned, xpEarned, eloDelta,
          newElo, eloRating, xp, xpForNextLevel, level, oldLevel, newLevel, source, rewards, completedQuests, quests,
          questKey, rewardType, rewardAmount, shopItems, freeRotation, itemId, shouldRetry, discountPercent, finalPrice,
          chests, chestUid, chestId, loot, topPlayers, aroundPlayer, playerRank, totalPlayers, onlineCount, season,
          seasonRewards, seasonId, seasonName, rank, friendUserId, friendUsername, friends, pendingRequests,
          sentRequests, isOnline, content, messageId, sentAt, messages, hasMore, puzzleId, sourcePuzzleId, updatedAt,
          publishedAt, puzzle, puzzles, nextCursor, appendToList, appliedSearch, appliedSort, firstCompletion,
          eligibleForRating, alreadyRated, newRecord, newStatus, ratingBlockedReason, yourComment, recordHolder,
          completionsCount, bestSolutionTurns, yourDifficulty, yourInterest, recordTurns, ratingsCount,
          ratingDifficulty, ratingInterest, completedPuzzles, medal, unreadCount, notifications, notification, comments,
          completedTDLevels, levelId, tdDifficulty, runId, sprintDifficulty, exhausted, score, newBest,
          leaderboardSlice)

namespace {

using base::Json;

// What the events of a turn hold is told before they are read, so that the log explains a message that can't be. No
// turn has more than a few hundred.
void LogEvents(const Json& events) {
  constexpr std::size_t mostTold = 500;
  // `first` must not be asked for more than there is, hence the minimum; the same holds for the
  // six keys below.
  for (const Json& event : std::span(events.Items()).first(std::min(events.Size(), mostTold))) {
    std::string_view type = event["EventType"].Text();
    auto keys = std::span(event.Members()).first(std::min<std::size_t>(event.Members().size(), 6));
    // An event without a type is logged under the fallback of `TurnEvent`, and its text is cut at
    // 200.
    base::LogInfo("[TurnEventConverter] Type=" + std::string(type.empty() ? core::TurnEvent::tagged.fallback : type) +
                  ", keys=[" + base::Join(keys, ",", &Json::Member::first) +
                  "], raw=" + std::string(base::CutToUtf16(event.Write(true), 200)));
  }
}

std::optional<std::string> CheckMatch(const ServerMessage& message) {
  std::optional<std::string> problem;
  // Puts the key before the problem, so the path starts at the message, and skips further checks
  // once one has failed: the first problem is the one returned.
  auto check = [&](std::string_view key, const auto& record) {
    if (problem) return;
    problem = core::CheckBounds(record);
    if (problem) problem = std::string(key) + "." + *problem;
  };
  if (message.state) check("state", *message.state);
  if (message.boardState) check("boardState", *message.boardState);
  if (message.turnResult) check("turnResult.NewState", message.turnResult->NewState);
  if (message.boardResult) check("boardResult.NewState", message.boardResult->NewState);
  if (message.multiboardState)
    for (const auto& [playerId, board] : message.multiboardState->Boards) check("multiboardState.Boards", board);
  if (message.draftState) check("draftState", *message.draftState);
  if (message.myActions) check("myActions", *message.myActions);
  // `castActions` may be missing; `OrEmpty` then gives an empty list to walk.
  for (const core::PlayerActions& plan : OrEmpty(message.castActions)) check("castActions", plan);
  return problem;
}

}  // namespace

// An error from `CheckMatch` comes after the record is filled, so whoever gets an error must not
// use `message`.
std::optional<std::string> ReadMessage(std::string json, ServerMessage& message) {
  std::string error;
  auto tree = Json::Parse(json, &error);
  if (!tree) return error;
  for (std::string_view result : {"turnResult", "boardResult"}) LogEvents(tree->AnyCase(result).AnyCase("Events"));
  LogEvents(tree->AnyCase("globalEvents"));
  // The field is a text, so the number 7 is replaced by "7" in the tree before the fields are
  // read. `rawJson` keeps the number.
  if (tree->AnyCase("requestId").IsNumber())  // pages of the ladder are numbered
    tree->Set("requestId", tree->AnyCase("requestId").Write());
  if (auto problem = base::ReadJson(*tree, message)) return problem;
  // Set after the fields are filled, so a text that can't be parsed or read leaves `rawJson` as it
  // was.
  message.rawJson = std::move(json);
  return CheckMatch(message);
}

std::string WriteMessage(const ServerMessage& message, std::string_view more) {
  // Holds the defaults to compare with. They aren't all zero: `seatIndex` is left out at -1 and
  // written at 0.
  static const ServerMessage nothing;
  base::JsonWriter json;
  json.BeginObject();
  for (const base::Field& field : ServerMessage::DescribedFields()) {
    if (base::Equal(*field.type, field.In(&message), field.In(&nothing))) continue;
    json.Key(field.name);
    base::WriteJson(json, *field.type, field.In(&message));
  }
  json.EndObject();
  std::string text = json.Take();
  // Replaces the closing brace by the keys of `more`: {"type":"x"} with {"a":1} becomes
  // {"type":"x","a":1}. The comma is left out after an empty object, and a `more` of "{}" adds
  // nothing. `more` has to begin with its brace, without a space before it, and keys that occur in
  // both aren't merged.
  if (more.size() > 2) text.replace(text.size() - 1, 1, (text.size() > 2 ? "," : "") + std::string(more.substr(1)));
  return text;
}

}  // namespace net
