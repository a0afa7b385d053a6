/*
 * Folds the parts of the history open and shut, and fills the headers above them. SetExpanded
 * builds a section's content on first opening, then either jumps to the end state or runs Fold,
 * which moves _shown between 0 and 1. Wants turns that share into a height for the layout around
 * it. The headers only display what they are given.
 */
#include "match/hud/resolution/history_section.h"

#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/style/colored_text.h"

namespace match {
namespace {

using engine::Inactive, engine::Text, ui::Loc;

// Copies the template up to six times, so nine deaths still show six skulls. Nothing is removed,
// so a second call would add more.
void AddSkulls(Ref<Object> skull, int count) {
  constexpr int most = 6;
  for (int i = 0; skull && i < std::min(count, most); ++i)
    SetActive(Clone(skull, skull->Parent(), base::Format("{0}_{1}", skull->Name(), i)), true);
}

}  // namespace

void HistorySection::SetExpanded(bool isExpanded, float seconds) {
  _isExpanded = isExpanded;
  if (isExpanded) {
    object().SetActive(true);
    // The exchange empties fill before it is called, so the content is built once however often
    // the section opens.
    if (auto fillOnce = std::exchange(fill, nullptr)) fillOnce();
  }
  // An inactive section jumps straight to its end state instead of animating.
  if (seconds > 0 && IsOn()) return _folding.Restart(*this, Fold(seconds));
  _folding.Stop();
  _shown = isExpanded ? 1 : 0;
  object().SetActive(isExpanded);
}

Sequence HistorySection::Fold(float seconds) {
  // Starts from the share now showing, so turning back halfway does not jump.
  co_await engine::Tween(seconds, [this, from = _shown](float t) {
    _shown = std::lerp(from, _isExpanded ? 1.0f : 0.0f, ui::Ease::OutCubic(t));
  });
  // Switched off only after the tween, so that a closing section stays visible while it shrinks.
  object().SetActive(_isExpanded);
}

engine::Room HistorySection::Wants(engine::Axis axis) {
  if (axis == engine::Horizontal || !column) return {-1, -1, -1};
  // A column of 400 with a _shown of 0.25 asks for 100.
  float height = column->Wants(axis).preferred * _shown;
  return {height, height, 0};
}

void HistoryHeader::UpdateArrow(bool isExpanded) {
  SetActive(closedArrow, !isExpanded);
  SetActive(openArrow, isExpanded);
}

void HistoryTurnHeader::Show(int turnNumber, const LinesByPhase& lines, Losses losses, bool isFirst,
                             const HistoryLook& look) {
  SetText(number, std::to_string(turnNumber));
  // A template without a separate number gets number and word together in its one text.
  if (number) SetText(tourLabel, Loc::TOr("hud.history.turn", "Tour"));
  else SetText(object().InChildren<Text>(), Loc::T("code.turnhistorypanel.tour_0", turnNumber));
  ShowThread(lines, look);
  SetActive(noDeath, losses.blue + losses.red == 0);
  AddSkulls(skullBlue, losses.blue);
  AddSkulls(skullRed, losses.red);
  SetActive(divider, !isFirst);
}

void HistoryTurnHeader::ShowThread(const LinesByPhase& lines, const HistoryLook& look) {
  // Pip i stands for phase i; the smaller size bounds the loop if the template has fewer pips.
  for (std::size_t i = 0; i < std::min(pips.size(), lines.size()); ++i) {
    if (!pips[i]) continue;
    bool isLit = !lines[i].empty();
    pips[i]->color = isLit ? look.ColorOf(ResolutionPhaseFeed::AllPhases[i]) : look.threadOffColor;
    SetColor(pips[i]->object().InChildren<Text>(Inactive::Include),
             isLit ? ui::Rgb(0x0E1433) : look.threadOffTextColor);
  }
}

void HistoryPhaseHeader::Show(std::size_t phaseIndex, std::size_t lineCount, const HistoryLook& look) {
  std::string_view phase = ResolutionPhaseFeed::AllPhases[phaseIndex];
  Color color = look.ColorOf(phase);
  SetColor(plate, look.phaseHeaderColor);
  SetColor(phaseNum, color);
  // The index counts from 0, the number shown from 1.
  SetText(phaseNumText, std::to_string(phaseIndex + 1));
  SetText(categoryText, Loc::T(ResolutionPhaseFeed::NameKey(phase)) + " <size=75%>" +
                            ui::Colored(std::to_string(lineCount), look.phaseCountColor) + "</size>");
  SetColor(categoryText, color);
}

}  // namespace match
