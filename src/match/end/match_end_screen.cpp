/*
 * Passes calls on to the view of the one lasting window while it is open. Only the rewards are
 * also kept here, so that those which come before Show reach the view along with the request.
 */
#include "match/end/match_end_screen.h"

namespace match {

bool MatchEndScreen::Show(Request request) {
  MatchEndView* view = Instance().Open();
  if (view) view->Show(std::move(request), Instance()._rewards);
  return view;
}

// Rewards may have come without the screen.
void MatchEndScreen::Created() {
  WhileAlive(world().scenes().loaded, [](const auto&...) { Hide(); });
}

void MatchEndScreen::Hide() {
  engine::SetActive(OpenView(), false);
  // Dropped even if no view was open, or they would turn up at the end of the next match.
  Instance()._rewards = {};
}

void MatchEndScreen::SetRewards(const Rewards& rewards) {
  Instance()._rewards = rewards;
  if (MatchEndView* view = OpenView()) view->SetRewards(rewards);
}

void MatchEndScreen::SetTDRewards(int gold, int xp) {
  if (MatchEndView* view = OpenView()) view->SetTDRewards(gold, xp);
}

void MatchEndScreen::RefreshButtons() {
  if (MatchEndView* view = OpenView()) view->RefreshButtons();
}

void MatchEndScreen::SetLobbyLabel(const std::string& label) {
  if (MatchEndView* view = OpenView()) view->SetLobbyLabel(label);
}

void MatchEndScreen::SetExtraText(const std::string& text) {
  if (MatchEndView* view = OpenView()) view->SetExtraText(text);
}

}  // namespace match
