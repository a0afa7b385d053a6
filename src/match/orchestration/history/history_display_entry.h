#pragma once
// One line of a turn's history, with its pictures and words worked out. A kind of line leaves alone what it doesn't
// need.

#include <map>

#include "content/asset_ids.h"
#include "match/common.h"

namespace match {

enum class HistoryCategory { Mouvements, Evolutions, Sorts, Duels, Passifs, Energie };
ENUM(HistoryCategory, Mouvements, Evolutions, Sorts, Duels, Passifs, Energie)

struct SpellEffect {
  std::string EffectType;  // "mort", "damage", "heal", or the name of a control effect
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

}  // namespace match
