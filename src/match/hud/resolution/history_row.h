#pragma once
// One line of the history. Each category has a template with those of these parts that it needs.

#include "engine/text/text.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "match/hud/resolution/history_outcome.h"

namespace match {

struct HistoryStampView : Component {
  Ref<engine::Panel> stampFrame, stampFill;
  Ref<engine::Picture> stampIcon;
  Ref<engine::Text> stampText;
  FIELDS(HistoryStampView, stampFrame, stampFill, stampIcon, stampText)

  void Show(const HistoryStamp& stamp);
};

struct HistoryTargetView : Component {
  Ref<Object> portrait, status;
  Ref<engine::Panel> ring;
  FIELDS(HistoryTargetView, portrait, ring, status)

  void Show(const HistoryOutcome::Target& target, Color side);
};

struct HistoryDuellistView : Component {
  struct Duellist {
    content::SpriteId portrait;
    std::string_view name;
    int score = 0;
    bool died = false;
  };
  Ref<Object> portrait, deathIcon, crown;
  Ref<engine::Panel> ring, scoreBorder;
  Ref<engine::Text> score, championName;
  FIELDS(HistoryDuellistView, portrait, ring, scoreBorder, score, championName, deathIcon, crown)

  void Show(const Duellist& duellist, const Duellist& rival, Color side);
};

class HistoryRow : public Component {
 public:
  struct Setting {
    const HistoryLook& look;
    Name viewerId;
    int boardHeight = 0;
    Color phaseColor;
  };

  Ref<engine::Graphic> teamTint, edge, moveArrow;
  Ref<engine::Panel> pawnRing;
  Ref<Object> pawnIcon, spellIcon, actionIcon, effectIcon, tile, levelUpArrow, starRow, outcome, overflowButton;
  Ref<engine::Text> nameText, destinationText, levelText, amountText, reasonText;
  std::vector<Ref<engine::Graphic>> stars;
  std::vector<Ref<HistoryTargetView>> affectedPawns;
  Ref<HistoryStampView> stamp;
  Ref<HistoryDuellistView> blue, red;
  static std::span<const base::Field> DescribedFields();

  void Show(const HistoryDisplayEntry& entry, const Setting& setting);

 private:
  void ApplyTeam(Color entryColor, const HistoryLook& look);
  void ShowTile(Position position, int boardHeight);
  void ShowEvolution(const HistoryDisplayEntry& entry, const Setting& setting);
  void ShowLevel(bool isGold);
  void ShowSpell(const HistoryDisplayEntry& entry, const HistoryOutcome& result);
  void ShowDuel(const HistoryDisplayEntry& entry, const Setting& setting);
  void ShowOutcome(const HistoryOutcome& result);
  void ShowAffectedPawns(const HistoryOutcome& result);
};

}  // namespace match
