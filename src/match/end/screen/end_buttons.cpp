/*
 * Shows the end screen's three buttons for a duel, a level or a puzzle. Each ShowFor method turns
 * its request into up to three looks and hands them to Show, which hides a button without a look
 * and shifts the first two when they stand as a pair. A click runs the action that the button was
 * last shown with.
 */
#include "match/end/screen/end_buttons.h"

#include "engine/ui/group.h"
#include "match/end/ended_match.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

void EndButton::Created() {
  WhenClicked(press, *this, [this] {
    // Showing anew assigns _onClick, which would destroy the function while it runs if it weren't
    // copied. An empty action makes the click do nothing.
    if (auto action = _onClick) action();  // a copy: it may show the screen anew
  });
}

void EndButton::Show(const std::optional<Look>& look) {
  object().SetActive(look.has_value());
  if (!look) return;
  _onClick = look->onClick;
  SetText(label, look->label);
  SetInteractable(press, !look->locked);
  // The look's icon serves as the index, so this order must follow the values of its type; the
  // first means no icon.
  const Ref<engine::Sprite> icons[] = {nullptr, retryIcon, listIcon, lockIcon};
  ShowSprite(icon, icons[static_cast<std::size_t>(look->icon)]);
  SetAlpha(label, look->locked ? 0.5f : 1);
  SetColor(icon, label ? label->color : Color());
  SetActive(chevrons, look->chevrons);
}

void EndButton::Shift(float x) {
  // The authored place is kept at the first shift, and later shifts start from it. Two shifts by
  // 184 thus end 184 away, not 368.
  if (!_home) _home = PositionOf(this);
  engine::SetPosition(this, *_home + Vec2{x, 0});
}

void EndButtons::ShowForDuel(const EndRequest& request, const std::string& lobbyLabel) {
  Look report, replay;
  // The report button needs both an action and a recorded report.
  if (request.onReport && RecordedReport(GameManager::Instance()))
    report = {.label = Loc::TOr("matchend.report", "RAPPORT DE MATCH"), .onClick = request.onReport};
  if (request.canReplay && request.canReplay())
    replay = {.label = Loc::TOr("matchend.replay_turn", "REVOIR LE TOUR"), .onClick = request.onReplay};
  Show(report, {{.label = lobbyLabel, .chevrons = true, .onClick = request.onLobby}}, replay, false);
}

void EndButtons::ShowForLevel(const EndRequest& request) {
  // The request must carry a level here, as td isn't checked.
  const TDEnd& level = *request.td;
  Look second;
  if (level.onPrimary && level.onSecondary) second = {.label = level.secondaryLabel, .onClick = request.onReport};
  // With a single action its label goes on the main button. The level's own actions only decide
  // what is shown: the clicks go to the request's onLobby and onReport.
  const std::string& label = level.onPrimary ? level.primaryLabel : level.secondaryLabel;
  Show(second, {{.label = label, .chevrons = true, .onClick = request.onLobby}}, {}, second.has_value());
}

Ref<EndButton> EndButtons::ShowForPuzzle(const KtkEnd& puzzle) {
  // Left without right is the pair to centre. When several looks lead to the list, the leftmost
  // button is given back.
  Show(puzzle.left, puzzle.main, puzzle.right, puzzle.left && !puzzle.right);
  auto isList = [](const Look& look) { return look && look->isList; };
  return isList(puzzle.left)    ? reportButton
         : isList(puzzle.main)  ? lobbyButton
         : isList(puzzle.right) ? replayButton
                                : nullptr;
}

void EndButtons::Show(const Look& left, const Look& main, const Look& right, bool isPair) {
  auto show = [](Ref<EndButton> button, const Look& look, float shift) {
    if (!button) return;
    button->Show(look);
    button->Shift(shift);
  };
  show(reportButton, left, isPair ? buttonPairShift : 0);
  show(lobbyButton, main, isPair ? buttonPairShift : 0);
  show(replayButton, right, 0);
}

void EndButtons::SetAlpha(float alpha) {
  SetOpacity(this, alpha);
  engine::GroupOf(object()).blocksPointer = alpha > 0;
}

}  // namespace match
