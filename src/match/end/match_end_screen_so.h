/*
 * Holds the templates, pictures and colours of the end screen and the report as one asset, and
 * picks from them by outcome, by side or by pawn. The colours given here are the starting values
 * of their fields.
 */
#pragma once
// What the end screen and the report are made of: assets/MatchEndScreen.json.

#include "content/device/layouts.h"
#include "match/end/end_request.h"
#include "ui/style/rgb.h"

namespace match {

struct MatchEndScreenSO : content::ScreenAsset<MatchEndScreenSO> {
  static constexpr std::string_view ResourcePath = "MatchEndScreen";

  struct ResultTheme {
    // The themes below are filled by position, so a change of this order would silently swap their
    // colours.
    Color accent, light, deep, dark, secondary;
    FIELDS(ResultTheme, accent, light, deep, dark, secondary)
  };
  struct PortraitOverride {
    std::string pawnId;
    Ref<engine::Sprite> portrait;
    FIELDS(PortraitOverride, pawnId, portrait)
  };

  // Both windows have a template of their own for mobile devices; MatchEndScreen::Look hands over
  // the first two as a pair.
  Ref<engine::Template> endPrefab, endPrefabMobile, reportPrefab, reportPrefabMobile;
  Ref<engine::Sprite> xpIcon, goldIcon, eloIcon;
  Ref<engine::Sprite> skullBlue, skullRed, mvpCrown;
  std::vector<PortraitOverride> portraitOverrides;
  Color meColor = ui::Rgb(0x009FFF), themColor = ui::Rgb(0xFF187F);
  bool colorByResult = true;
  ResultTheme victoryTheme{ui::Rgb(0x009FFF), ui::Rgb(0x8FD3FF), ui::Rgb(0x0B3D85), ui::Rgb(0x0A1F4D),
                           ui::Rgb(0x8A5CFF)};
  ResultTheme defeatTheme{ui::Rgb(0xFF3B55), ui::Rgb(0xFFA3AE), ui::Rgb(0x7A1426), ui::Rgb(0x3B0C18),
                          ui::Rgb(0xFF3CC8)};
  ResultTheme drawTheme{ui::Rgb(0xF2C417), ui::Rgb(0xFFE78A), ui::Rgb(0x6E5608), ui::Rgb(0x352A08), ui::Rgb(0xFF8A1F)};
  FIELDS(MatchEndScreenSO, endPrefab, endPrefabMobile, reportPrefab, reportPrefabMobile, xpIcon, goldIcon, eloIcon,
         skullBlue, skullRed, mvpCrown, portraitOverrides, meColor, themColor, colorByResult, victoryTheme, defeatTheme,
         drawTheme)

  const ResultTheme& ThemeFor(GameOverResult outcome) const {
    // Expects the values in the order victory, defeat, draw.
    return ResultLook::Of(outcome, victoryTheme, defeatTheme, drawTheme);
  }
  Ref<engine::Sprite> OverrideFor(std::string_view pawnId) const {
    // The ids must match exactly, and the first entry wins if one is listed twice. A pawn without
    // an entry gives none, which tells the caller that nothing replaces its usual portrait.
    auto found = std::ranges::find(portraitOverrides, pawnId, &PortraitOverride::pawnId);
    return found == portraitOverrides.end() ? nullptr : found->portrait;
  }
  // Depends on the side alone: the player keeps meColor in a defeat too.
  Color SideColor(bool isMine) const { return isMine ? meColor : themColor; }
  Ref<engine::Sprite> Skull(bool isMine) const { return isMine ? skullBlue : skullRed; }
};

using ResultTheme = MatchEndScreenSO::ResultTheme;

}  // namespace match
