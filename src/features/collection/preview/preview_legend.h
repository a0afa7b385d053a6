#pragma once
// What is said of a demonstration while it plays: its cases as chips, its steps as bars, and the buttons that go
// through them.

#include "features/spell_demo/spell_preview_controller.h"
#include "ui/style/rgb.h"

namespace features {

struct PreviewCaseChip : Component {
  Ref<Graphic> face;
  Ref<Text> numberText, nameText;
  FIELDS(PreviewCaseChip, face, numberText, nameText)
};

class PreviewLegend : public Component {
 public:
  using Scenario = core::SpellPreviewScenario;

  Ref<Object> previewLegend, previewCaseChips, stepControls, pauseIcon, playIcon;
  Ref<Text> previewLegendStep, previewLegendText;
  Ref<Object> barTemplate, chipTemplate;  // their copies stand beside them
  Color legendBarOn = ui::Rgb(0xF2C14E), legendBarOff = ui::Rgb(0x9FB2FF, 77);
  FIELDS(PreviewLegend, previewLegend, previewCaseChips, stepControls, pauseIcon, playIcon, previewLegendStep,
         previewLegendText, barTemplate, chipTemplate, legendBarOn, legendBarOff)

  void Follow(SpellPreviewController& theatre);
  void Show(const Scenario* scenario, int caseIndex, int caseCount, int step);

  void Previous() { StepBy(-1); }
  void Next() { StepBy(+1); }
  void TogglePause();
  OPERATIONS(PreviewLegend, Previous, Next, TogglePause)

 private:
  void ShowBars(int count);
  void ShowChips(const Scenario& scenario);
  void StepBy(int delta);
  void Jump(int caseIndex, int step, bool paused);
  void RefreshPauseIcon();

  Ref<SpellPreviewController> _theatre;
  int _case = 0, _step = 0;
};

}  // namespace features
