#pragma once
// Puts the events of a recorded turn into lines that a player can read.

#include <map>

#include "content/asset_ids.h"
#include "core/model/turn_events.h"
#include "core/model/turn_result.h"
#include "match/board/match_info.h"

namespace match {

// One line of a turn's history, with its pictures and words worked out. A kind of line leaves alone what it doesn't
// need.
enum class HistoryCategory { Mouvements, Evolutions, Sorts, Duels, Passifs, Energie };
ENUM(HistoryCategory, Mouvements, Evolutions, Sorts, Duels, Passifs, Energie)

struct SpellEffect {
  std::string EffectType;  // "mort", "damage", "heal" (a shield), "moved", or the name of a control effect
  std::vector<Name> AffectedPawnIds;
  std::vector<content::SpriteId> AffectedPawnIcons;  // one for each of them, set or not
};

struct AuraTarget {
  Name PawnId;
  content::SpriteId Icon;
  int MobilityChange = 0;
  std::string EffectDescription;
};

struct HistoryDisplayEntry {
  HistoryCategory Category = HistoryCategory::Mouvements;
  int TurnNumber = 0;
  int EventIndex = 0;
  std::vector<int> EventIndices;  // its own event, then those that tell what a spell did
  Name PawnId;
  std::string PawnName;
  Color TeamColor;
  content::SpriteId PawnIcon;

  Position DestinationTile;
  int NewLevel = 0;
  bool IsResurrect = false;

  content::SpriteId SpellIcon;
  std::string SpellName, SpellDescription;  // some kinds have all their words in the name
  Position TargetTile;
  std::vector<SpellEffect> Effects;

  content::SpriteId Pawn1Icon, Pawn2Icon;
  std::string Pawn1Name, Pawn2Name;
  Name Pawn1PlayerId, Pawn2PlayerId;
  int Score1 = 0, Score2 = 0;
  Name WinnerId;
  bool BothDied = false;

  content::SpriteId SourcePawnIcon;
  std::vector<AuraTarget> AffectedPawns;

  int Amount = 0;
  std::string Reason;
};

using HistoryLines = std::vector<HistoryDisplayEntry>;
using CategorizedEntries = std::map<HistoryCategory, HistoryLines>;  // no category without lines

struct TurnHistoryEntry {
  int TurnNumber = 0;  // that it led to
  GameState PreState;
  core::TurnResult Result;

  const Pawn* Find(Name pawnId) const;  // as it was when the turn began, or came in it
};

// In the order of the events. Hits, deaths and what else only follows from another event get no line of their own.
HistoryLines CategorizeEvents(const TurnHistoryEntry& turn, const MatchInfo& match);

// Of a player or of one of its pawns: blue for the viewer, else by the seat.
Color HistoryTeamColor(Name id, const MatchInfo& match);

// Who did not survive it. Ids that are not set stand for nobody.
std::array<Name, 2> FallenIn(const core::DuelEvent& duel);

}  // namespace match
