/*
 * Holds what the settings window is made of: its controls, pages, sprites and colours, with no
 * behaviour of its own. SettingsPanel finds it on its own object, pairs each tab with its page,
 * and hands the view by reference to the tab classes and to SettingsExits, which fill and change
 * the parts. Without this component the panel wires nothing and merely shows its object.
 */
#pragma once

#include "ui/escape/escape_router.h"
#include "ui/settings/settings_controls.h"

namespace ui {

// Ties a language code to the sprite that stands for it; the view keeps these as a list.
struct SettingsLanguageFlag {
  std::string code;
  engine::Ref<engine::Sprite> flag;
  FIELDS(SettingsLanguageFlag, code, flag)
};

// The close button that SettingsPanel wires comes from the base, as it isn't declared here.
struct SettingsPanelView : ClosableView {
  template <class T>
  using Ref = engine::Ref<T>;

  Ref<engine::Object> window;
  // In the same order as the pages below; SettingsPanel::Parts joins the two by name, so a new tab
  // needs an entry there as well.
  Ref<SettingsToggleItem> tabGraphics, tabAudio, tabLanguage, tabAccount;
  Ref<engine::Object> pageGraphics, pageAudio, pageLanguage, pageAccount;

  Ref<engine::Object> rowDisplayMode, rowResolution, rowUiScale;
  Ref<SettingsChoice> displayModeChoice, fpsChoice, sharpnessChoice;
  Ref<SettingsStepper> resolutionStepper;
  Ref<SettingsSwitch> vsyncSwitch;
  Ref<engine::Text> fpsHint, uiScaleValue;
  Ref<engine::Slider> uiScaleSlider;

  Ref<SettingsVolumeRow> masterVolume, musicVolume, sfxVolume, voiceVolume;

  Ref<engine::Object> languageGrid;
  Ref<SettingsToggleItem> languageTemplate;
  std::vector<SettingsLanguageFlag> flags;

  Ref<engine::Picture> avatarImage;
  Ref<engine::Text> accountName, accountDetail, badgeText, logoutLabel, logoutHint;
  Ref<engine::Graphic> badge, logoutBorder;
  // Guests and signed-in accounts have a pair of colours each, one for the badge's fill and one
  // for its text.
  base::Color guestBadgeFill = Rgb(0x5A4412), guestBadgeText = Rgb(0xFFF0C2);
  base::Color accountBadgeFill = Rgb(0xD4A64F), accountBadgeText = Rgb(0x231806);
  Ref<engine::Button> createAccountButton, legalButton, noticeButton, logoutButton;
  Ref<engine::Object> guestNote;

  Ref<engine::Object> footer;
  Ref<engine::Text> footerHint, leaveLabel;
  Ref<engine::Button> leaveButton;
  Ref<engine::Picture> leaveIcon;
  Ref<engine::Graphic> leaveBorder;
  Ref<engine::Sprite> forfeitSprite, quitSprite;

  // Of a button that waits for its second click, and of one that doesn't.
  base::Color idleBorder = Rgb(0xB8913F), armedBorder = Rgb(0xFFF0C2);
  base::Color idleFill = Rgb(0x17234C), armedFill = Rgb(0x2E3E78);

  // Names every member above, after those of ClosableView; a new one has to be added here to be
  // described too.
  FIELDS_AFTER(ClosableView, SettingsPanelView, window, tabGraphics, tabAudio, tabLanguage, tabAccount, pageGraphics,
               pageAudio, pageLanguage, pageAccount, rowDisplayMode, displayModeChoice, rowResolution,
               resolutionStepper, vsyncSwitch, fpsChoice, fpsHint, sharpnessChoice, rowUiScale, uiScaleSlider,
               uiScaleValue, masterVolume, musicVolume, sfxVolume, voiceVolume, languageGrid, languageTemplate, flags,
               avatarImage, accountName, accountDetail, badge, badgeText, guestBadgeFill, guestBadgeText,
               accountBadgeFill, accountBadgeText, createAccountButton, legalButton, noticeButton, guestNote,
               logoutButton, logoutLabel, logoutHint, logoutBorder, footer, footerHint, leaveButton, leaveLabel,
               leaveIcon, leaveBorder, forfeitSprite, quitSprite, idleBorder, armedBorder, idleFill, armedFill)
};

}  // namespace ui
