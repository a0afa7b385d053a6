#pragma once
// What came of a spell or a passive, as its row sums it up: who was touched, and one word.

#include "match/hud/resolution/history_look.h"
#include "match/orchestration/history/history_lines.h"

namespace match {

struct HistoryStamp {
  Color color;
  Ref<engine::Sprite> icon;
  std::string text;
};

struct HistoryOutcome {
  struct Target {
    content::SpriteId portrait;
    Ref<engine::Sprite> status;
    Color ring;  // the side that it is taken to be of
  };
  std::vector<Target> targets;
  Ref<engine::Sprite> effectIcon;
  std::optional<HistoryStamp> stamp;

  static HistoryOutcome OfSpell(const HistoryDisplayEntry& entry, const HistoryLook& look);
  static HistoryOutcome OfPassive(const HistoryDisplayEntry& entry, const HistoryLook& look);
};

HistoryStamp KillStamp(const HistoryLook& look);

}  // namespace match
