#pragma once
// The colours and icons of the history, as its template sets them.

#include "engine/graphics/sprite.h"
#include "match/hud/resolution/phase_colors.h"
#include "ui/tooltip/rich_tooltip_config.h"

namespace match {

struct HistoryLook {
  Color localTeamColor = ui::ColorOf(0x4FA8FF), opponentTeamColor = ui::ColorOf(0xFF5A5A);
  float teamTintAlpha = 0.55f;
  Color stampKillColor = ui::ColorOf(0xFF6B7A), stampControlColor = ui::ColorOf(0xC8A8FF);
  Color stampSupportColor = ui::ColorOf(0x8FF0BD), stampNeutralColor = ui::ColorOf(0x9AA6D6);
  Ref<engine::Sprite> evolveIcon, resurrectIcon;
  Ref<engine::Sprite> effectDeathIcon, effectDamageIcon, effectHealIcon, effectSilenceIcon, effectStunIcon;

  float phaseTintAlpha = 0.1f;
  Color phaseHeaderColor = ui::ColorOf(0x131D45).WithAlpha(230 / 255.0f), phaseCountColor = ui::ColorOf(0x9AA6D6);
  Color turnBodyColor = ui::ColorOf(0x0A1030).WithAlpha(64 / 255.0f);
  Color threadOffColor = ui::ColorOf(0x241A08), threadOffTextColor = ui::ColorOf(0x8A7240);

  // Of a line's colour: blue is the viewer's, the third seat's violet is not.
  static bool IsViewers(Color entry) { return entry.r < entry.b && entry.r <= entry.g; }
  Color TeamColorOf(Color entry) const { return IsViewers(entry) ? localTeamColor : opponentTeamColor; }
  Color OtherTeamColor(Color entry) const { return IsViewers(entry) ? opponentTeamColor : localTeamColor; }

  static Color ColorOf(std::string_view phase) {
    return ColorOfPhase(phase, DefaultPhaseColors(ui::ColorOf(0xFF5A6A)));
  }
};

}  // namespace match
