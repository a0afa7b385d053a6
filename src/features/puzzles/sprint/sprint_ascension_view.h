/*
 * Declares the view that shows a sprint's lobby and its end in one layout, with a left column for
 * each. Its owner calls Show whenever the Ascent changes and handles goButton and menuButton
 * itself; the view wires only the tower's buttons.
 */
#pragma once
// The sprint's window: the tower between two columns.

#include "features/puzzles/sprint/asc_columns.h"
#include "features/puzzles/sprint/asc_tower_view.h"
#include "ui/escape/escape_router.h"

namespace features {

class SprintAscensionView : public ui::ClosableView {
 public:
  // loadingText also carries the offline message.
  Ref<Text> titleText, subtitleText, loadingText;
  Ref<AscTowerView> tower;
  Ref<Button> upButton, downButton, startPill, mePill, topPill;
  Ref<Text> startPillText, mePillText, topPillText;
  Ref<AscRulesColumn> leftLobby;
  Ref<AscRunColumn> leftEnd;
  Ref<AscRecordColumn> right;
  Ref<Button> goButton, menuButton;
  Ref<Text> goLabel, menuLabel;
  FIELDS_AFTER(ClosableView, SprintAscensionView, titleText, subtitleText, loadingText, tower, upButton, downButton,
               startPill, mePill, topPill, startPillText, mePillText, topPillText, leftLobby, leftEnd, right, goButton,
               menuButton, goLabel, menuLabel)

  void Show(const Ascent& ascent, bool isOnline);
  void CenterOnFloor(int floor, bool animate);

  void Created() override;

 private:
  void ShowTexts(bool isEnd);

  // Set by each Show; until then the pills lead to the ground.
  int _meFloor = 0, _topFloor = 0;
};

}  // namespace features
