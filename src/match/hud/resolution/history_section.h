#pragma once
// A part of the history that folds away: a turn, or one of its phases. It tells the column around it how much of its
// own column shows, so the turn's height follows that of a phase by itself.

#include <functional>

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/layout_group.h"
#include "match/hud/resolution/history_look.h"
#include "match/hud/resolution/history_phases.h"

namespace match {

class HistorySection : public Component, public engine::LayoutSource {
 public:
  Ref<engine::Column> column;
  Ref<engine::Graphic> background, phaseRail;
  FIELDS(HistorySection, column, background, (phaseRail, engine::MayMiss))

  std::function<void()> fill;  // called before it first opens: a long match has thousands of rows

  bool IsExpanded() const { return _isExpanded; }
  void SetExpanded(bool isExpanded, float seconds = 0);

  engine::Room Wants(engine::Axis axis) override;
  int LayoutPriority() const override { return 1; }
  void Disabled() override { _shown = _isExpanded ? 1 : 0; }

 private:
  Sequence Fold(float seconds);

  bool _isExpanded = false;
  float _shown = 0;  // the share of its full height
  engine::SequenceHandle _folding;
};

// What stands over a turn and over a phase of the history, and opens it.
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
