#pragma once
// What stands over a turn and over a phase of the history, and opens it.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/resolution/history_look.h"
#include "match/hud/resolution/history_phases.h"

namespace match {

struct HistoryHeader : Component {
  Ref<engine::Button> button;
  Ref<Object> closedArrow, openArrow;
  FIELDS(HistoryHeader, button, closedArrow, openArrow)

  void UpdateArrow(bool isExpanded);
};

class HistoryTurnHeader : public HistoryHeader {
 public:
  Ref<engine::Text> number, tourLabel;
  std::vector<Ref<engine::Graphic>> pips;  // one for each phase, with its number inside
  Ref<Object> skullBlue, skullRed, noDeath, divider;
  FIELDS_AFTER(HistoryHeader, HistoryTurnHeader, number, tourLabel, pips, skullBlue, skullRed, noDeath, divider)

  void Show(int turnNumber, const LinesByPhase& lines, Losses losses, bool isFirst, const HistoryLook& look);

 private:
  void ShowThread(const LinesByPhase& lines, const HistoryLook& look);
};

struct HistoryPhaseHeader : HistoryHeader {
  Ref<engine::Graphic> plate, phaseNum;
  Ref<engine::Text> phaseNumText, categoryText;
  FIELDS_AFTER(HistoryHeader, HistoryPhaseHeader, plate, phaseNum, phaseNumText, categoryText)

  void Show(std::size_t phaseIndex, std::size_t lineCount, const HistoryLook& look);
};

}  // namespace match
