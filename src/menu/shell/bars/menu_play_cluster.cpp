/*
 * Remembers whether the player wants a person or the computer as opponent, and opens the matching
 * lobby. Pick changes and stores the choice, Paint shows it, and Play reads it on the click.
 * Playing alone forces the computer without touching the stored choice.
 */
#include "menu/shell/bars/menu_play_cluster.h"

#include "base/storage.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/loc/loc.h"

namespace menu {

void MenuPlayCluster::Created() {
  _bot = base::StoredSettings().Int(PrefKey) == 1;
  _isAlone = PlaysAlone();
  WhenClicked(playClick, *this, &MenuPlayCluster::Play);
  WhenClicked(duel.button, *this, [this] { Pick(false); });
  WhenClicked(bot.button, *this, [this] { Pick(true); });
}

void MenuPlayCluster::Enabled() {
  if (playButton) playButton->SetActive();
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &MenuPlayCluster::Paint);
  Paint();
}

void MenuPlayCluster::Frame() {
  if (std::exchange(_isAlone, PlaysAlone()) != _isAlone) Paint();
}

void MenuPlayCluster::Pick(bool isBot) {
  // Refused before anything is stored, so an earlier wish for the computer or for people stays as
  // it was.
  if (!isBot && _isAlone) return TellOffline();
  if (std::exchange(_bot, isBot) == isBot) return;
  base::StoredSettings().SetInt(PrefKey, isBot);
  Paint();
}

void MenuPlayCluster::Paint() {
  SetText(duel.label, ui::Loc::TOr("menu.play.mode_duel", "PvP"));
  SetText(bot.label, ui::Loc::TOr("menu.play.mode_bot", "vs bot"));
  for (const ModeChoice* choice : {&duel, &bot}) {
    // Both sides must agree: with people chosen, duel gives false == false and is lit, while bot
    // gives true == false.
    bool isOn = (choice == &bot) == PlaysBot();
    SetColor(choice->fill, isOn ? onFill : offFill);
    SetColor(choice->label, isOn ? onText : offText);
    SetColor(choice->icon, isOn ? onText : offText);
  }
}

void MenuPlayCluster::Play() {
  if (MapNavigationHub* hub = MapNavigationHub::Instance()) PlaysBot() ? hub->OpenLobbyDuelBot() : hub->OpenLobbyDuel();
}

}  // namespace menu
