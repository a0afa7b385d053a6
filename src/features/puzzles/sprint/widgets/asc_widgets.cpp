#include "features/puzzles/sprint/widgets/asc_widgets.h"

#include "base/maths.h"
#include "engine/text/rich_text.h"
#include "engine/ui/canvas.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "match/end/screen/parts.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

void AscAstrolabeView::Set(float fraction, std::string_view time, std::string_view sub, bool paused) {
  SetText(timeText, time);
  SetText(subText, sub);
  fraction = base::Clamp01(fraction);
  SetFill(arc, fraction);
  SetColor(arc, paused ? pausedColor : activeColor);
  SetActive(knob, fraction > 0.001f);
  SetAngle(knobPivot, -360 * fraction);
  for (std::size_t i = 0; i < ticks.size(); ++i)
    SetColor(ticks[i],
             static_cast<float>(i) / static_cast<float>(ticks.size()) < fraction ? tickOnColor : tickOffColor);
}

static std::string LabelOf(const Climber& climber) {
  std::string rank = LocFormat::Ordinal(climber.rank);
  if (climber.ghost) return Loc::TOr("sprintasc.flag_old_record", "ancien record");
  if (climber.me && climber.rank < 1) return Loc::TOr("sprintasc.flag_me", "TOI");
  if (climber.me) return Loc::TOr("sprintasc.flag_me_rank", "TOI · {0}", rank);
  std::string label = engine::EscapeRich(climber.name) + " <size=80%><alpha=#99>" + rank + "</size>";
  if (!climber.passed) return label;
  return label + " <color=#6fcf7c><size=80%>· " + Loc::TOr("sprintasc.flag_passed", "doublé") + "</size></color>";
}

void AscClimberView::Bind(const Climber& climber) {
  SetScale(avatarRoot, climber.IsLive() ? meScale : 1);
  ui::AvatarImageUtil::Apply(avatar, climber.avatarId);
  SetColor(ring, climber.me ? ringMeColor : climber.top ? ringTopColor : ringColor);
  SetColor(labelBackground, climber.IsLive() ? labelMeColor : labelColor);
  SetText(nameText, LabelOf(climber));
  SetColor(nameText, climber.ghost ? nameGhostColor : climber.me ? nameMeColor : nameColor);
  SetAlpha(group, climber.ghost ? 0.65f : climber.passed ? 0.6f : 1);
}

void AscClimberView::SetSide(bool right) {
  if (!label || !avatarRoot) return;
  float distance = avatarRoot->transform().Size().x / 2 * avatarRoot->transform().LocalScale().x + labelGap;
  label->transform().SetPivot({right ? 0.0f : 1.0f, 0.5f});
  SetPosition(label, {right ? distance : -distance, 0});
  if (nameText) nameText->align = right ? engine::Align::Left : engine::Align::Right;
}

void AscStatRowView::Show(std::string_view what, std::string_view amount) {
  SetActive(*this, true);
  SetText(label, what);
  SetText(value, amount);
}

void AscTooltipView::Show(int floor, const core::SprintPuzzleAttempt& attempt) {
  std::string objective = SprintAscensionScreenSO::ObjectiveName(attempt.Objective);
  if (attempt.Turns > 0) objective += " · " + LocFormat::Plural(attempt.Turns, "sprintasc.in_turns");
  SetText(titleText, Loc::TOr("sprintasc.tip_header", "Étage {0}", floor));
  match::ShowSprite(objectiveIcon, SprintAscensionScreenSO::Load()->ObjectiveIcon(attempt.Objective));
  SetText(objectiveText, objective);
  SetText(triesText,
          attempt.Attempts < 2
              ? "<color=#6fcf7c>" + Loc::TOr("sprintasc.tip_first", "Réussi du premier coup") + "</color>"
              : "<color=#ff9a8f>" +
                    Loc::TOr("sprintasc.tip_tries", "Réussi au {0} essai", LocFormat::Ordinal(attempt.Attempts)) +
                    "</color>");
  SetActive(*this, true);
  engine::RebuildLayout(*this);
}

void AscTooltipView::PlaceBeside(Part tile, float distance) {
  Object& parent = *object().Parent();
  Rect room = parent.transform().Rect();
  Vec2 place = engine::LocalToLocal(tile, {}, parent) - room.Center();
  float reach = room.height / 2 - transform().Size().y / 2 - 20;
  transform().SetPivot({distance < 0 ? 1.0f : 0.0f, 0.5f});
  SetPosition(*this, {place.x + distance, base::Clamp(place.y, -reach, reach)});
}

}  // namespace features
