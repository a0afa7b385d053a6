/*
 * Shows where a demonstration stands and lets the player move through it. The theatre's
 * StepChanged calls Show, which stores the case and step and redraws captions, bars and chips.
 * Clicks and the step buttons go the other way, through Jump to the theatre, and do not touch
 * _case or _step themselves. The display thus follows what the theatre reports.
 */
#include "features/collection/preview/preview_legend.h"

#include "content/catalogues.h"
#include "content/spells/preview_texts.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::Rgb;

namespace {

// Copies are used again and never destroyed: one of them may be the button that is being clicked.
std::vector<Object*> FillFromTemplate(Part hidden, int count) {
  std::vector<Object*> copies;
  if (!hidden) return copies;
  // The name is how copies are found again; under another name they would be cloned anew at each
  // fill.
  std::string name = std::string(hidden->Name()) + "(Copy)";
  for (Object* sibling : hidden->Parent()->Children())
    if (sibling->Name() == name) copies.push_back(sibling);
  while (std::ssize(copies) < count) copies.push_back(Clone(hidden, hidden->Parent(), name));
  // With five copies and a count of three, the last two are switched off and then cut from the
  // result.
  for (int i = 0; Object * copy : copies) copy->SetActive(i++ < count);
  // At least count copies exist by now, so this only shortens and never adds null pointers.
  copies.resize(static_cast<std::size_t>(count));
  return copies;
}

void OnClick(Object& control, std::function<void()> handler) {
  if (Button* button = control.Get<Button>()) WhenClicked(button, *button, std::move(handler), "jump");
}

}  // namespace

void PreviewLegend::Follow(SpellPreviewController& theatre) {
  _theatre = theatre;
  WhileEnabled(theatre.StepChanged, &PreviewLegend::Show, "steps");
}

void PreviewLegend::Show(const Scenario* scenario, int caseIndex, int caseCount, int step) {
  // No scenario counts as no steps: the legend and chips go, and the stored case and step stay as
  // they were.
  int stepCount = scenario ? static_cast<int>(scenario->Captions.size()) : 0;
  SetActive(previewLegend, stepCount > 0);
  SetActive(previewCaseChips, stepCount > 0 && caseCount > 1);
  if (stepCount == 0) return;
  _case = caseIndex;
  _step = base::Clamp(step, 0, stepCount - 1);
  SetText(previewLegendStep, std::to_string(_step + 1));
  std::string caption = content::LocalizedCaption(*scenario, static_cast<std::size_t>(_step));
  SetText(previewLegendText, ui::LocFormat::KeepPunctuation(caption));
  ShowBars(stepCount);
  if (caseCount > 1) ShowChips(*scenario);
  SetActive(stepControls, caseCount > 1 || stepCount > 1);
  RefreshPauseIcon();
}

void PreviewLegend::ShowBars(int count) {
  for (int step = 0; Object * bar : FillFromTemplate(barTemplate, count)) {
    // Bars up to and including the current step are lit: at the second of four steps, two.
    SetColor(bar->Child(0)->Get<Graphic>(), step <= _step ? legendBarOn : legendBarOff);
    OnClick(*bar, [this, step] { Jump(_case, step, false); });
    ++step;
  }
}

void PreviewLegend::ShowChips(const Scenario& scenario) {
  constexpr Color onGold = Rgb(0x231806);
  // The position in this list is also the case index that a chip's click hands to the theatre.
  const std::vector<Scenario>& cases = content::Get().demonstrations.GetAll(scenario.PawnId, scenario.SpellId);
  for (int index = 0; Object * copy : FillFromTemplate(chipTemplate, static_cast<int>(cases.size()))) {
    const Scenario& one = cases[static_cast<std::size_t>(index)];
    PreviewCaseChip& chip = *copy->Get<PreviewCaseChip>();
    SetText(chip.numberText, Loc::TOr("collection.preview_case", "CAS {0}", index + 1));
    SetText(chip.nameText, content::LocalizedTitle(one));
    SetColor(chip.face, index == _case ? Rgb(0xD4A64F) : Rgb(0x0A1030, 217));
    SetColor(chip.numberText, index == _case ? onGold : Rgb(0x9FB2FF));
    SetColor(chip.nameText, index == _case ? onGold : Rgb(0xC9D1F5));
    // A chip starts its case from the first step and, like a bar, ends a pause.
    OnClick(*copy, [this, index] { Jump(index, 0, false); });
    ++index;
  }
}

// Runs over into the next or previous case, and around at both ends. From step 0 of case 0 of 3,
// going back gives (0 + 3 - 1) % 3 = 2 and that case's last step; adding count keeps the remainder
// from being negative. A pause is kept.
void PreviewLegend::StepBy(int delta) {
  int count = _theatre ? _theatre->CaseCount() : 0;
  if (count == 0) return;
  int caseIndex = _case, step = _step + delta;
  if (step < 0) {
    caseIndex = (caseIndex + count - 1) % count;
    step = _theatre->StepCount(caseIndex) - 1;
  } else if (step >= _theatre->StepCount(caseIndex)) {
    caseIndex = (caseIndex + 1) % count;
    step = 0;
  }
  Jump(caseIndex, step, _theatre->Paused);
}

void PreviewLegend::Jump(int caseIndex, int step, bool paused) {
  if (!_theatre) return;
  // Set before the jump, so that a StepChanged raised during it draws the right pause icon.
  _theatre->Paused = paused;
  _theatre->JumpTo(caseIndex, step);
}

void PreviewLegend::TogglePause() {
  if (_theatre) _theatre->Paused = !_theatre->Paused;
  RefreshPauseIcon();
}

void PreviewLegend::RefreshPauseIcon() {
  bool isPaused = _theatre && _theatre->Paused;
  SetActive(pauseIcon, !isPaused);
  SetActive(playIcon, isPaused);
}

}  // namespace features
