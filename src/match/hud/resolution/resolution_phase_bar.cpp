/*
 * Shows the phases of the turn being played and the spells of the current one, fed by the events
 * of ResolutionPhaseFeed. A plan fills the phase strip, each started phase moves it and refills
 * the spell strip, and playing keys pick out spells. The handlers only set targets and the
 * _visible flag; Late then moves both strips and the fade once a frame. A plan has to come before
 * its phases, since a phase that isn't on the strip is passed over.
 */
#include "match/hud/resolution/resolution_phase_bar.h"

#include "base/maths.h"
#include "engine/ui/group.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/localization_manager.h"
#include "ui/sound/sound_manager.h"
#include "ui/style/rgb.h"

namespace match {

FIELDS_OF(ResolutionPhaseBar, group, phaseTrack, spellTrack, phaseLabelTemplate, phaseChevronTemplate,
          spellChipTemplate, spellChevronTemplate, phaseColors, phaseGap, sideScale, sideAlpha, sideBlur, currentGlow,
          faceTint, sideGlow, glowSoftness, glowDilate, phaseTransition, phaseEntryOffset, spellSpacing,
          currentSpellScale, sideSpellScale, spellVisibleRadius, sideSpellAlpha, spellTransition, fadeSeconds,
          staleHideSeconds)

ResolutionPhaseBar::ResolutionPhaseBar() { phaseColors = DefaultPhaseColors(ui::Rgb(0xFF8A5B)); }

void ResolutionPhaseBar::Created() {
  // The templates are only there to be copied, so they are hidden before the first plan.
  const engine::Part templates[] = {phaseLabelTemplate, phaseChevronTemplate, spellChipTemplate, spellChevronTemplate};
  for (engine::Part original : templates) SetActive(original, false);
  if (!group) return;
  group->alpha = 0;
  group->isInteractable = false;
}

void ResolutionPhaseBar::Enabled() {
  WhileEnabled(ResolutionPhaseFeed::PlanReady, &ResolutionPhaseBar::OnPlan);
  WhileEnabled(ResolutionPhaseFeed::PhaseStarted, &ResolutionPhaseBar::OnPhase);
  WhileEnabled(ResolutionPhaseFeed::SpellsPlaying, &ResolutionPhaseBar::OnSpells);
  // The end only lowers the flag: the strips keep their content while the bar fades out.
  WhileEnabled(ResolutionPhaseFeed::Ended, [this] { _visible = false; });
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, [this] { _phases.Write(); });
}

void ResolutionPhaseBar::OnPlan(ResolutionPhaseFeed::Phases phases) {
  _lastFeedTime = engine::Time().realTime;
  // The old chips belong to a phase of the previous plan. An empty plan leaves the bar hidden.
  _spells.Clear();
  _phases.Build(phases);
  _visible = !_phases.IsEmpty();
}

void ResolutionPhaseBar::OnPhase(std::string_view phase, ResolutionPhaseFeed::Chips chips) {
  _lastFeedTime = engine::Time().realTime;
  std::optional<Color> color = _phases.MoveTo(phase);
  // An unknown phase still counts as news, but makes no sound and leaves the chips as they are.
  if (!color) return;
  ui::SoundManager::Sfx(&ui::Sounds::phaseChange);
  _spells.Build(chips, *color);
}

void ResolutionPhaseBar::OnSpells(ResolutionPhaseFeed::Keys keys) {
  _lastFeedTime = engine::Time().realTime;
  _spells.Play(keys);
}

// After the sequences that feed it, so that what they add is in its place before it is drawn.
void ResolutionPhaseBar::Late() {
  auto delta = static_cast<float>(engine::Time().realDelta);
  if (_visible && IsStale()) _visible = false;
  if (group) Fade(delta);
  _phases.Update(delta);
  _spells.Update(delta);
}

bool ResolutionPhaseBar::IsStale() const {
  return engine::Time().realTime - _lastFeedTime > staleHideSeconds && !(GameManager::Instance().IsResolving);
}

// The banner that announces the turn stands in the same place, and goes first.
void ResolutionPhaseBar::Fade(float delta) {
  // The banner changes only what is seen, not _visible, so the strips outlive it and come back
  // when it goes.
  bool isSeen = _visible && !TurnAnnouncementController::IsShowing();
  // With 0.25 s to fade, a frame of 0.025 s moves alpha by 0.1; a time of 0 does it in one frame.
  group->alpha = base::MoveTowards(group->alpha, isSeen ? 1 : 0, fadeSeconds > 0 ? delta / fadeSeconds : 1);
  group->blocksPointer = group->alpha > 0.5f;
  // Cleared only once fully faded, or the names would vanish at once.
  if (_visible || group->alpha > 0) return;
  _phases.Clear();
  _spells.Clear();
}

}  // namespace match
