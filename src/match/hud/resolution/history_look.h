/*
 * Gathers the defaults for how history lines, stamps, threads and phases are drawn, and picks
 * between them. Team colours are chosen from the colour a line already has, and phase colours are
 * looked up by name in a list that TakePhaseColors can replace.
 */
#pragma once
// The colours and icons of the history, as its template sets them.

#include "engine/graphics/sprite.h"
#include "match/hud/resolution/phase_colors.h"
#include "ui/style/rgb.h"

namespace match {

struct HistoryLook {
  Color localTeamColor = ui::Rgb(0x4FA8FF), opponentTeamColor = ui::Rgb(0xFF5A5A);
  float teamTintAlpha = 0.55f;
  Color stampKillColor = ui::Rgb(0xFF6B7A), stampControlColor = ui::Rgb(0xC8A8FF);
  Color stampSupportColor = ui::Rgb(0x8FF0BD), stampNeutralColor = ui::Rgb(0x9AA6D6);
  Ref<engine::Sprite> evolveIcon, resurrectIcon;
  Ref<engine::Sprite> effectDeathIcon, effectDamageIcon, effectHealIcon, effectMovedIcon, effectSilenceIcon,
      effectStunIcon;

  float phaseTintAlpha = 0.1f;
  Color phaseHeaderColor = ui::Rgb(0x131D45, 230), phaseCountColor = ui::Rgb(0x9AA6D6);
  Color turnBodyColor = ui::Rgb(0x0A1030, 64);
  Color threadOffColor = ui::Rgb(0x241A08), threadOffTextColor = ui::Rgb(0x8A7240);

  // Of a line's colour: blue is the viewer's, the third seat's violet is not.
  static bool IsViewers(Color entry) { return entry.r < entry.b && entry.r <= entry.g; }
  // A line in 0x4FA8FF has less red than blue and no more red than green, so it gets the local
  // colour; 0xFF5A5A has more red than blue and gets the opponent's.
  Color TeamColorOf(Color entry) const { return IsViewers(entry) ? localTeamColor : opponentTeamColor; }
  Color OtherTeamColor(Color entry) const { return IsViewers(entry) ? opponentTeamColor : localTeamColor; }

  std::vector<PhaseColor> phaseColors = DefaultPhaseColors(ui::Rgb(0xFF5A6A));
  // Hands the present list in and stores what comes back; ColorOf searches the list on each call,
  // so it uses the new colours from then on.
  void TakePhaseColors() { phaseColors = ReadPhaseColors(phaseColors); }
  Color ColorOf(std::string_view phase) const { return ColorOfPhase(phase, phaseColors); }
};

}  // namespace match
