/*
 * Declares the play button's cluster, in which two choices share one flag, so just one of them can
 * be lit.
 */
#pragma once
// The map's PLAY button, and beside it the choice between people and the computer.

#include "menu/shell/bars/play_button_controller.h"
#include "ui/style/rgb.h"

namespace menu {

class MenuPlayCluster : public Component {
 public:
  // The settings key under which the choice outlasts the session.
  static constexpr std::string_view PrefKey = "quenvale.menu_play_mode";
  struct ModeChoice {
    Ref<Button> button;
    Ref<Graphic> fill, icon;
    Ref<Text> label;
    FIELDS(ModeChoice, button, fill, label, icon)
  };

  Ref<PlayButtonController> playButton;
  Ref<Button> playClick;
  ModeChoice duel, bot;
  Color onFill = ui::Rgb(0xF2C86A), offFill = ui::Rgb(0xF2C86A, 0);
  Color onText = ui::Rgb(0x2A1804), offText = ui::Rgb(0xF4D98C);
  FIELDS(MenuPlayCluster, playButton, playClick, duel, bot, onFill, offFill, onText, offText)

  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  void Pick(bool isBot);
  void Paint();
  void Play();

  // Decides both the painting and the lobby that opens, so the two can't disagree. Being alone
  // overrides _bot but leaves it unchanged.
  bool PlaysBot() const { return _bot || _isAlone; }

  bool _bot = false, _isAlone = false;
};

}  // namespace menu
