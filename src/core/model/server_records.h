/*
 * Gathers the data that surrounds the matches: quests, shop, sprint runs, match history, replays
 * and the launcher's settings. Nearly all of it is plain members with defaults, each record naming
 * its fields in a description. ReplayTurn is the exception: it offers the first two entries of its
 * list of plans under separate keys as well, through a pair of private helpers. Related records
 * are nested by value, such as attempts in a run or turns in a replay, so copying the outer one
 * copies them all.
 */
#pragma once
// Plain records that the game server and the client exchange, or that the server and the launcher keep.

#include <map>

#include "core/model/game_state.h"
#include "core/model/puzzle_data.h"
#include "core/model/turn_events.h"

namespace core {

struct CurrencyBalance {
  int Gold = 0;
  int Diamonds = 0;
  FIELDS(CurrencyBalance, Gold, Diamonds)
};

// Kinds, periods and modes are texts here and not enumerations, so a misspelt one is not caught by
// the compiler.
struct QuestInfo {
  std::string QuestKey;
  std::string TemplateId;
  std::string DisplayName;
  std::string Description;
  std::string ConditionType;  // of tournament quests it begins with "TOURNAMENT_"
  std::optional<std::string> ConditionParam;
  int Progress = 0;
  int Target = 0;
  bool Claimed = false;
  std::string RewardType;
  int RewardAmount = 0;
  std::string RewardChestId;
  std::vector<std::string> RewardItems;
  std::string QuestPeriod;  // "WEEKLY", else daily
  std::string GameMode = "ANY";
  FIELDS(QuestInfo, QuestKey, TemplateId, DisplayName, Description, ConditionType, ConditionParam, Progress, Target,
         Claimed, RewardType, RewardAmount, RewardChestId, RewardItems, QuestPeriod, GameMode)
};

// Prices before and after the discount are both stored and nothing here derives one from the
// other, so a change of DiscountPercent has to be followed by new final prices.
struct ShopItemInfo {
  std::string ItemId;
  std::string ItemType;
  std::string DisplayName;
  std::string Description;
  std::optional<std::string> PawnId;
  std::string CurrencyType;
  int Price = 0;  // before the discount, like the next ones without "Final"
  int DiscountPercent = 0;
  int FinalPrice = 0;
  bool IsOwned = false;
  int PriceGold = 0;
  int PriceDiamonds = 0;
  int FinalPriceGold = 0;
  int FinalPriceDiamonds = 0;
  FIELDS(ShopItemInfo, ItemId, ItemType, DisplayName, Description, PawnId, CurrencyType, Price, DiscountPercent,
         FinalPrice, IsOwned, PriceGold, PriceDiamonds, FinalPriceGold, FinalPriceDiamonds)
};

struct FreeRotationInfo {
  std::vector<std::string> FreePawnIds;
  // Optional, so a rotation without a known end is told apart by absence and not by a special
  // date.
  std::optional<std::string> EndsAt;
  FIELDS(FreeRotationInfo, FreePawnIds, EndsAt)
};

struct SprintPuzzleAttempt {
  std::string PuzzleId;
  int Difficulty = 0;
  bool Success = false;
  int Attempts = 1;
  std::string Title;
  std::string Author;
  // Starts at -1 because 0 is already taken: it is the number of KillEnemyKing.
  int Objective = -1;  // the first win condition's number
  int Turns = 0;
  int TargetDifficulty = 0;
  float SolveSeconds = 0;
  FIELDS(SprintPuzzleAttempt, PuzzleId, Difficulty, Success, Attempts, Title, Author, Objective, Turns,
         TargetDifficulty, SolveSeconds)
};

// Score is stored beside the attempts and not counted from them, so the two must be filled
// together.
struct SprintRun {
  std::string UserId;
  std::string Username;
  std::string RunId;
  int Score = 0;
  int DurationSeconds = 0;
  DateText EndedAt = noDate;
  std::vector<SprintPuzzleAttempt> Attempts;
  FIELDS(SprintRun, UserId, Username, RunId, Score, DurationSeconds, EndedAt, Attempts)
};

struct SprintLeaderboardEntry {
  // A text key whose default "all" is itself a season value, so an entry is never without one.
  std::string Season = "all";
  std::string UserId;
  std::string Username;
  int BestScore = 0;
  DateText EndedAt = noDate;
  int Rank = 0;
  std::string AvatarId;
  FIELDS(SprintLeaderboardEntry, Season, UserId, Username, BestScore, EndedAt, Rank, AvatarId)
};

// Mine is relative to the player whose MatchRecord holds this entry, so the same pawn has the
// opposite flag in the opponent's record.
struct MatchRecordPawn {
  std::string Template;
  bool Mine = false;
  int Kills = 0;
  int Deaths = 0;
  int Lv2Order = 0;
  int Lv3Order = 0;
  FIELDS(MatchRecordPawn, Template, Mine, Kills, Deaths, Lv2Order, Lv3Order)
};

// Actor and Target each carry their own flag, since a name alone does not tell the side.
struct MatchRecordMoment {
  int Turn = 0;
  std::string Kind;
  std::string Actor;
  bool ActorMine = false;
  std::string Target;
  bool TargetMine = false;
  int Level = 0;
  FIELDS(MatchRecordMoment, Turn, Kind, Actor, ActorMine, Target, TargetMine, Level)
};

// A finished match as one of its players finds it in the history.
struct MatchRecord {
  std::string GameId;
  // The player whose view this is. Everything named My or Opponent is relative to this user, so
  // the record cannot be handed to the other player unchanged.
  std::string UserId;
  std::string SortKey;
  std::string OpponentId;
  std::string OpponentName;
  std::string WinnerId;
  std::string ForfeiterId;  // mostly empty
  std::string MapId;
  DateText StartedAt = noDate;
  DateText EndedAt = noDate;
  int TurnCount = 0;
  bool IsPlayer1 = false;
  std::vector<std::string> MyPawns;
  std::vector<std::string> OpponentPawns;
  std::vector<std::string> BannedPawns;
  int MyKills = 0;
  int OpponentKills = 0;
  int MyFinalEnergy = 0;
  std::string MatchType = "Ranked";  // names of the enumerations' values
  std::string Mode = "Duel";
  // The same "no team" default as in Pawn, which leaves 0 free as a real team.
  int TeamId = -1;
  std::vector<std::string> OpponentIds;
  int Placement = 0;
  int EloChange = 0;
  int EloAfter = 0;
  std::string TournamentId;
  bool VsBot = false;
  std::vector<MatchRecordPawn> PawnStats;
  std::vector<float> Momentum;
  std::vector<MatchRecordMoment> Moments;
  FIELDS(MatchRecord, GameId, UserId, SortKey, OpponentId, OpponentName, WinnerId, ForfeiterId, MapId, StartedAt,
         EndedAt, TurnCount, IsPlayer1, MyPawns, OpponentPawns, BannedPawns, MyKills, OpponentKills, MyFinalEnergy,
         MatchType, Mode, TeamId, OpponentIds, Placement, EloChange, EloAfter, TournamentId, VsBot, PawnStats, Momentum,
         Moments)
};

// AllPlayerActions is the only storage for plans; the members for players 1 and 2 read and write
// its entries 0 and 1.
struct ReplayTurn {
  using Plan = std::optional<PlayerActions>;
  int TurnNumber = 0;
  std::vector<Plan> AllPlayerActions;  // an entry may be absent
  TurnEvents Events;

  // Older peers know replays of two players only, by these keys.
  Plan Player1Actions() const { return PlanOf(0); }
  Plan Player2Actions() const { return PlanOf(1); }
  void SetPlayer1Actions(Plan plan) { SetPlan(0, std::move(plan)); }
  void SetPlayer2Actions(Plan plan) { SetPlan(1, std::move(plan)); }
  // The two older keys have setters, so a turn that brings only those still fills
  // AllPlayerActions.
  FIELDS(ReplayTurn, TurnNumber, AllPlayerActions, Events,
         (Player1Actions, base::SetBy<&ReplayTurn::SetPlayer1Actions>),
         (Player2Actions, base::SetBy<&ReplayTurn::SetPlayer2Actions>))

 private:
  // An index past the end gives an absent plan, so a turn with a single plan can still be asked
  // for its second.
  Plan PlanOf(std::size_t index) const { return index < AllPlayerActions.size() ? AllPlayerActions[index] : Plan(); }
  void SetPlan(std::size_t index, Plan plan) {
    // Only ever grows the list: setting entry 1 of an empty one makes two entries, the first
    // absent, while setting entry 0 of three leaves the other two alone.
    if (AllPlayerActions.size() <= index) AllPlayerActions.resize(index + 1);
    AllPlayerActions[index] = std::move(plan);
  }
};

struct ReplayData {
  std::string GameId;
  std::string MapId;
  // May be absent, so test it before reading the board from it.
  std::optional<GameState> InitialState;
  std::vector<ReplayTurn> Turns;
  FIELDS(ReplayData, GameId, MapId, InitialState, Turns)
};

struct PatchNote {
  std::string Id;
  std::string Version;
  std::string Date;
  // One list of lines for each language; a language without an entry has to be handled by the
  // reader.
  std::map<std::string, std::vector<std::string>> Bullets;  // by language
  FIELDS(PatchNote, Id, Version, Date, Bullets)
};

struct LauncherConfig {
  // Versions are texts, and comparing them as such goes wrong: "0.10.0" sorts before "0.9.0".
  // Compare them number by number.
  std::string GameVersion = "0.1.0";
  std::string GameDownloadUrl;
  std::string GameChecksumSha256;
  std::string MinLauncherVersion = "1.0.0";
  std::string LauncherDownloadUrl;
  std::string DefaultLanguage = "fr";
  // Contains the default language above; keep the two in step when either changes.
  std::vector<std::string> AvailableLanguages{"fr"};
  std::map<std::string, std::string> CustomMessage;  // by language
  std::map<std::string, std::string> LauncherUpdateMessage;
  std::vector<PatchNote> PatchNotes;
  FIELDS(LauncherConfig, GameVersion, GameDownloadUrl, GameChecksumSha256, MinLauncherVersion, LauncherDownloadUrl,
         DefaultLanguage, AvailableLanguages, CustomMessage, LauncherUpdateMessage, PatchNotes)
};

}  // namespace core
