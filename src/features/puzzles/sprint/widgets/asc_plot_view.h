#pragma once
// How hard the puzzles of a run were, a bar each.

#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"

namespace features {

class AscPlotView : public Component {
 public:
  Ref<Object> area;  // holds nothing but what is plotted
  Ref<Graphic> barTemplate, targetTemplate;
  Ref<Text> triesTemplate;
  Ref<Picture> objectiveTemplate;
  float iconRow = 22, topMargin = 18, maxBarWidth = 30;
  float minScale = 40;  // the least difficulty that reaches the top
  Color currentColor = ui::Rgb(0xF1C84B, 110), failedColor = ui::Rgb(0xFF6F6A, 140);
  Color targetColor{1, 1, 1, 0.8f}, triesColor = ui::Rgb(0xFFCF6A);
  FIELDS(AscPlotView, area, barTemplate, targetTemplate, triesTemplate, objectiveTemplate, iconRow, topMargin,
         maxBarWidth, minScale, currentColor, failedColor, targetColor, triesColor)

  enum class State { Solved, Failed, InProgress };
  struct Bar {
    int difficulty = 0;
    int target = -1;  // none
    int tries = 1, objective = -1;
    State state = State::Solved;
  };
  void Fill(std::span<const Bar> bars, const SprintAscensionScreenSO& config);

 private:
  void Plot(const Bar& bar, float x, float slot, float scale, const SprintAscensionScreenSO& config);
  template <class Element>
  Element* Place(const Ref<Element>& model, Vec2 position, Vec2 size, Vec2 pivot = {0.5f, 0.5f});
};

}  // namespace features
