/*
 * Draws a run as a bar chart, one bar for each puzzle, with its target, tries and objective. Fill
 * clears the area and finds a scale common to all bars, then Plot places copies of the templates
 * for each one.
 */
#include "features/puzzles/sprint/widgets/asc_plot_view.h"

#include "base/maths.h"
#include "match/end/screen/parts.h"

namespace features {

template <class Element>
Element* AscPlotView::Place(const Ref<Element>& model, Vec2 position, Vec2 size, Vec2 pivot) {
  Object* copy = match::ShownCopy(model, area);
  if (!copy) return nullptr;
  // Anchors everything to the area's lower left corner, so positions count from there.
  copy->transform().SetAnchors({}, {});
  copy->transform().SetPivot(pivot);
  SetSize(copy, size);
  SetPosition(copy, position);
  return copy->Get<Element>();
}

void AscPlotView::Fill(std::span<const Bar> bars, const SprintAscensionScreenSO& config) {
  if (!area) return;
  area->ClearChildren();
  float scale = minScale;
  // Leaves 5 above the highest difficulty or target: 40 and 45 need a scale of at least 50.
  for (const Bar& bar : bars) scale = std::max(scale, static_cast<float>(std::max(bar.difficulty, bar.target) + 5));
  for (std::size_t i = 0; i < bars.size(); ++i) {
    // Equal shares of the width: 300 for 10 bars gives slots of 30, centered at 15, 45 and so on.
    // With no bars the loop never gets to this division.
    float slot = area->transform().Size().x / static_cast<float>(bars.size());
    Plot(bars[i], slot * (static_cast<float>(i) + 0.5f), slot, scale, config);
  }
}

void AscPlotView::Plot(const Bar& bar, float x, float slot, float scale, const SprintAscensionScreenSO& config) {
  constexpr Vec2 foot{0.5f, 0};
  // At least 10, so that a low area still gives bars some height.
  float usable = std::max(10.0f, area->transform().Size().y - iconRow - topMargin);
  // With 100 usable and a scale of 50, difficulty 40 stands 80 high.
  auto heightOf = [=](int difficulty) { return usable * base::Clamp01(static_cast<float>(difficulty) / scale); };
  float width = std::min(maxBarWidth, 0.72f * slot), height = std::max(4.0f, heightOf(bar.difficulty));
  bool isCurrent = bar.state == State::InProgress;

  SetColor(Place(barTemplate, {x, iconRow}, {width, height}, foot), isCurrent ? currentColor
                                                                    : bar.state == State::Failed
                                                                        ? failedColor
                                                                        : config.DifficultyColor(bar.difficulty));
  // A negative target means none; 0 still draws a mark, at the foot of the bar.
  if (bar.target >= 0)
    SetColor(Place(targetTemplate, {x, iconRow + heightOf(bar.target)}, {std::min(0.9f * slot, width + 10), 3}),
             targetColor);
  // A single try goes without saying, so only repeats and the puzzle in progress get a label.
  if (bar.tries > 1 || isCurrent) {
    Text* tries = Place(triesTemplate, {x, iconRow + height + 1}, {44, 18}, foot);
    SetText(tries, isCurrent ? "..." : "×" + std::to_string(bar.tries));
    SetColor(tries, triesColor);
  }
  if (Ref<Sprite> icon = config.ObjectiveIcon(bar.objective); icon && iconRow > 0) {
    float side = std::min(iconRow - 4, 0.8f * slot);
    SetSprite(Place(objectiveTemplate, {x, iconRow / 2}, {side, side}), icon);
  }
}

}  // namespace features
