/*
 * Runs the large play button as a small state machine, and the choice of opponent beside it.
 * Owners switch the button between inactive, active and searching; the pointer moves it between
 * active and hovered. Become joins a state to its looping animation, and during a search Frame
 * turns the label into a clock. The cluster wakes the button when enabled and opens the lobby that
 * suits the choice.
 */
#include "menu/shell/bars/play_button_controller.h"

#include "base/storage.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace menu {

// The state changes even without an animation name; the skeleton then goes on with what it was
// playing.
void PlayButtonController::Become(State state, const std::string& animation) {
  _state = state;
  if (!animation.empty()) Play(skeletonGraphic, animation, true);
}

void PlayButtonController::ShowLabel(Color color) {
  SetText(playText, _labelOverride.value_or("PLAY"));
  SetColor(playText, color);
}

void PlayButtonController::SetInactive() {
  _isPointerOver = false;
  Become(State::Inactive, animInactive);
  ShowLabel(inactiveColor);
  SetInteractable(button, false);
}

void PlayButtonController::SetActive() {
  // A running search isn't disturbed; CancelSearch or SetInactive ends it.
  if (_state == State::Selected) return;
  if (_isPointerOver) Become(State::Hovered, animHovered);
  else Become(State::Active, animActive);
  ShowLabel(activeColor);
  SetInteractable(button, true);
}

void PlayButtonController::CancelSearch() {
  _isPointerOver = false;
  // Must come first, since SetActive returns at once while the state is Selected.
  _state = State::Active;
  SetActive();
}

void PlayButtonController::StartSearchVisual(double startTime) {
  if (_state == State::Selected) return;
  // A start in the past lets the clock resume: begun 75 seconds ago, it jumps to 1:15 on the next
  // frame.
  _searchStartTime = startTime >= 0 ? startTime : engine::Time().realTime;
  _shownSeconds = 0;
  Become(State::Selected, animSelected);
  SetText(playText, "0:00");
  SetColor(playText, selectedColor);
}

void PlayButtonController::SetLabelOverride(std::optional<std::string> label) {
  _labelOverride = std::move(label);
  // Passes the present colour back, so that only the words change. During a search the clock
  // stays, and the new label appears when the search is over.
  if (playText && _state != State::Selected) ShowLabel(playText->color);
}

void PlayButtonController::Enabled() {
  // Hovered needs no branch, because Disabled has turned it into Active. A search keeps its start
  // time and so has counted on meanwhile.
  if (_state == State::Inactive) SetInactive();
  else if (_state == State::Active) SetActive();
  else if (_state == State::Selected) Become(_state, animSelected);
}

// It doesn't hear the pointer leave while another page stands in its place.
void PlayButtonController::Disabled() {
  _isPointerOver = false;
  if (_state == State::Hovered) _state = State::Active;
}

void PlayButtonController::Frame() {
  if (_state != State::Selected) return;
  auto seconds = static_cast<int>(engine::Time().realTime - _searchStartTime);
  // Writes the text just when the second changes, with two digits: 65 becomes 1:05.
  if (std::exchange(_shownSeconds, seconds) != seconds)
    SetText(playText, base::Format("{0}:{1:D2}", seconds / 60, seconds % 60));
}

void PlayButtonController::PointerEnter(engine::PointerEvent&) {
  _isPointerOver = true;
  // The pointer is noted in every state, so a button made active under it goes straight to
  // Hovered.
  if (_state != State::Active) return;
  _state = State::Hovered;
  ui::UiSfx::ReplaceHover(&ui::Sounds::playButtonHover);
  if (!animActiveToHovered.empty()) Play(skeletonGraphic, animActiveToHovered, false);
  // Queued behind the transition, which plays once; Become would start the loop in its place.
  if (!animHovered.empty()) Queue(skeletonGraphic, animHovered, true);
}

void PlayButtonController::PointerExit(engine::PointerEvent&) {
  _isPointerOver = false;
  if (_state == State::Hovered) Become(State::Active, animActive);
}

void MenuPlayCluster::Created() {
  _bot = base::StoredSettings().Int(PrefKey) == 1;
  _isAlone = PlaysAlone();
  WhenClicked(playClick, *this, &MenuPlayCluster::Play);
  WhenClicked(duel.button, *this, [this] { Pick(false); });
  WhenClicked(bot.button, *this, [this] { Pick(true); });
}

void MenuPlayCluster::Enabled() {
  if (playButton) playButton->SetActive();
  // The labels are set from code, so a new language needs another Paint.
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &MenuPlayCluster::Paint);
  Paint();
}

void MenuPlayCluster::Frame() {
  if (std::exchange(_isAlone, PlaysAlone()) != _isAlone) Paint();
}

void MenuPlayCluster::Pick(bool isBot) {
  if (!isBot && _isAlone) return TellOffline();
  // Picking the current choice again neither saves nor repaints.
  if (std::exchange(_bot, isBot) == isBot) return;
  base::StoredSettings().SetInt(PrefKey, isBot);
  Paint();
}

void MenuPlayCluster::Paint() {
  SetText(duel.label, ui::Loc::TOr("menu.play.mode_duel", "PvP"));
  SetText(bot.label, ui::Loc::TOr("menu.play.mode_bot", "vs bot"));
  for (const ModeChoice* choice : {&duel, &bot}) {
    bool isOn = (choice == &bot) == PlaysBot();
    SetColor(choice->fill, isOn ? onFill : offFill);
    SetColor(choice->label, isOn ? onText : offText);
    SetColor(choice->icon, isOn ? onText : offText);
  }
}

void MenuPlayCluster::Play() {
  // Without a hub the click does nothing.
  if (MapNavigationHub* hub = MapNavigationHub::Instance()) PlaysBot() ? hub->OpenLobbyDuelBot() : hub->OpenLobbyDuel();
}

}  // namespace menu
