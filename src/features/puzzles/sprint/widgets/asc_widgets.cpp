/*
 * Fills the widgets of the ascent's window from plain values handed in by the caller. The dial,
 * the climbers, the stat rows and the tooltip write straight into the parts they refer to, while
 * the plot copies its templates afresh on each Fill. Order matters in two pairs: a climber is
 * bound before its label picks a side, and a tooltip is shown before it is placed, since the
 * second step measures what the first changed. The sky keeps its last palette and scroll and
 * animates from them.
 */
#include "features/puzzles/sprint/widgets/asc_widgets.h"

#include "base/maths.h"
#include "base/random.h"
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
  // Clamped first, as the arc, the knob and the ticks all read the same fraction.
  fraction = base::Clamp01(fraction);
  SetFill(arc, fraction);
  SetColor(arc, paused ? pausedColor : activeColor);
  SetActive(knob, fraction > 0.001f);
  // A quarter gives -90 degrees; the knob hangs on the pivot and is hidden close to zero.
  SetAngle(knobPivot, -360 * fraction);
  // Tick i lights when i / count is below the fraction: of 12 ticks, a half lights 0 to 5, zero
  // lights none and one lights all.
  for (std::size_t i = 0; i < ticks.size(); ++i)
    SetColor(ticks[i],
             static_cast<float>(i) / static_cast<float>(ticks.size()) < fraction ? tickOnColor : tickOffColor);
}

// The order of the cases decides: a ghost is labelled as the old record even if it is also me, and
// me without a rank gets no number. Only other climbers show their name, which is escaped because
// it is joined to rich text tags that would otherwise mix with its own characters.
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
  // SetSide reads this scale to find the avatar's edge, so it has to be called again after a Bind
  // that changes it.
  SetScale(avatarRoot, climber.IsLive() ? meScale : 1);
  ui::AvatarImageUtil::Apply(avatar, climber.avatarId);
  SetColor(ring, climber.me ? ringMeColor : climber.top ? ringTopColor : ringColor);
  SetColor(labelBackground, climber.IsLive() ? labelMeColor : labelColor);
  SetText(nameText, LabelOf(climber));
  SetColor(nameText, climber.ghost ? nameGhostColor : climber.me ? nameMeColor : nameColor);
  // The ghost's alpha is chosen before the one for passed climbers.
  SetAlpha(group, climber.ghost ? 0.65f : climber.passed ? 0.6f : 1);
}

void AscClimberView::SetSide(bool right) {
  if (!label || !avatarRoot) return;
  // Half the avatar's scaled width plus the gap: 60 wide at scale 1.3 with a gap of 8 gives 39 + 8
  // = 47.
  float distance = avatarRoot->transform().Size().x / 2 * avatarRoot->transform().LocalScale().x + labelGap;
  // The pivot lies on the edge that faces the avatar, so a longer name grows away from it.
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
  // Without a turn count the objective stands alone.
  if (attempt.Turns > 0) objective += " · " + LocFormat::Plural(attempt.Turns, "sprintasc.in_turns");
  SetText(titleText, Loc::TOr("sprintasc.tip_header", "Étage {0}", floor));
  match::ShowSprite(objectiveIcon, SprintAscensionScreenSO::Load()->ObjectiveIcon(attempt.Objective));
  SetText(objectiveText, objective);
  // A count of 0 or 1 reads as solved at the first try; the number is written from 2 on.
  SetText(triesText, attempt.Attempts < 2
                         ? "<color=#6fcf7c>" + Loc::TOr("sprintasc.tip_first", "Réussi du premier coup") + "</color>"
                         : "<color=#ff9a8f>" +
                               Loc::TOr("sprintasc.tip_tries", "Réussi au {0}e essai", attempt.Attempts) + "</color>");
  // The new texts can change the size, and PlaceBeside needs the final height to stay inside the
  // parent.
  engine::RebuildLayout(*this);
}

// Puts the tooltip in its parent's space, measured from the centre, so it needs a parent. The
// pivot turns the near edge to the tile, and only the height is clamped: a parent 600 high and a
// tooltip 200 high leave a reach of 300 - 100 - 20 = 180 either way.
void AscTooltipView::PlaceBeside(Part tile, float distance) {
  Object& parent = *object().Parent();
  Rect room = parent.transform().Rect();
  Vec2 place = engine::LocalToLocal(tile, {}, parent) - room.Center();
  float reach = room.height / 2 - transform().Size().y / 2 - 20;
  transform().SetPivot({distance < 0 ? 1.0f : 0.0f, 0.5f});
  SetPosition(*this, {place.x + distance, base::Clamp(place.y, -reach, reach)});
}

// Copies a template into the area and returns the wanted component, or null if no copy was made.
// Both anchors go to the lower left corner, so positions count from there whatever the template's
// own anchors were.
template <class Element>
Element* AscPlotView::Place(const Ref<Element>& model, Vec2 position, Vec2 size, Vec2 pivot) {
  Object* copy = match::ShownCopy(model, area);
  if (!copy) return nullptr;
  copy->transform().SetAnchors({}, {});
  copy->transform().SetPivot(pivot);
  SetSize(copy, size);
  SetPosition(copy, position);
  return copy->Get<Element>();
}

void AscPlotView::Fill(std::span<const Bar> bars, const SprintAscensionScreenSO& config) {
  if (!area) return;
  // The plot is rebuilt from nothing, so bars of an earlier Fill don't pile up.
  area->ClearChildren();
  float scale = minScale;
  // All bars share one scale, with 5 to spare above the hardest difficulty or target: 52 gives 57,
  // while 30 stays at minScale. A missing target of -1 counts as 4 and changes nothing.
  for (const Bar& bar : bars) scale = std::max(scale, static_cast<float>(std::max(bar.difficulty, bar.target) + 5));
  for (std::size_t i = 0; i < bars.size(); ++i) {
    // Equal slots with the bar in the middle: 300 units for 6 bars give slots of 50 and centres at
    // 25, 75 and so on.
    float slot = area->transform().Size().x / static_cast<float>(bars.size());
    Plot(bars[i], slot * (static_cast<float>(i) + 0.5f), slot, scale, config);
  }
}

void AscPlotView::Plot(const Bar& bar, float x, float slot, float scale, const SprintAscensionScreenSO& config) {
  constexpr Vec2 foot{0.5f, 0};
  // Height left between the icon row and the top margin, 150 - 22 - 18 = 110, and at least 10 in a
  // very low area.
  float usable = std::max(10.0f, area->transform().Size().y - iconRow - topMargin);
  auto heightOf = [=](int difficulty) { return usable * base::Clamp01(static_cast<float>(difficulty) / scale); };
  // A difficulty of 0 still shows a stub 4 high; a slot of 50 would allow 36 in width, which
  // maxBarWidth cuts to 30.
  float width = std::min(maxBarWidth, 0.72f * slot), height = std::max(4.0f, heightOf(bar.difficulty));
  bool isCurrent = bar.state == State::InProgress;

  SetColor(Place(barTemplate, {x, iconRow}, {width, height}, foot), isCurrent ? currentColor
                                                                    : bar.state == State::Failed
                                                                        ? failedColor
                                                                        : config.DifficultyColor(bar.difficulty));
  // A target of 0 is still marked, at the foot of the bar; only negative ones are skipped.
  if (bar.target >= 0)
    SetColor(Place(targetTemplate, {x, iconRow + heightOf(bar.target)}, {std::min(0.9f * slot, width + 10), 3}),
             targetColor);
  // A puzzle solved or failed at the first try gets no label; the current one shows dots in place
  // of its count.
  if (bar.tries > 1 || isCurrent) {
    Text* tries = Place(triesTemplate, {x, iconRow + height + 1}, {44, 18}, foot);
    SetText(tries, isCurrent ? "..." : "×" + std::to_string(bar.tries));
    SetColor(tries, triesColor);
  }
  // The icon is centred in the row below the bars and keeps 4 units free in height; an iconRow of
  // 0 leaves it out.
  if (Ref<Sprite> icon = config.ObjectiveIcon(bar.objective); icon && iconRow > 0) {
    float side = std::min(iconRow - 4, 0.8f * slot);
    SetSprite(Place(objectiveTemplate, {x, iconRow / 2}, {side, side}), icon);
  }
}

void AscSkyView::Created() {
  base::Random random(4242);
  for (const Ref<Graphic>& cloud : clouds)
    _drifts.push_back({cloud->transform().AnchoredPosition(), random.Between(0.4f, 1.3f), random.Between(0.4f, 1.3f)});
  for (std::size_t i = 0; i < stars.size(); ++i) _starPhases.push_back(random.Between(0, 6.28f));
}

void AscSkyView::Set(const AscensionSky& sky, float scrolled) {
  // Without a texture this is false, so the first Set that has a gradient paints it.
  bool isSame = _texture && sky.skyTop == _sky.skyTop && sky.skyMid == _sky.skyMid && sky.skyBottom == _sky.skyBottom;
  _sky = sky;
  _scroll = scrolled;
  SetColor(sunGlow, sky.sunColor.WithAlpha(0.55f));
  if (!isSame && gradient) PaintGradient();
}

void AscSkyView::PaintGradient() {
  constexpr float horizon = 0.45f;
  engine::Image image(4, 64);
  for (int y = 0; y < image.height; ++y) {
    float v = static_cast<float>(y) / static_cast<float>(image.height - 1);
    // Each side of the horizon is stretched to a full blend: row 28 (0.444) is the last between
    // bottom and middle, row 29 (0.460) the first between middle and top.
    Color color = v < horizon ? base::Lerp(_sky.skyBottom, _sky.skyMid, v / horizon)
                              : base::Lerp(_sky.skyMid, _sky.skyTop, (v - horizon) / (1 - horizon));
    for (int x = 0; x < image.width; ++x)
      std::ranges::transform(std::array{color.r, color.g, color.b, color.a}, image.At(x, y), [](float channel) {
        return static_cast<std::uint8_t>(base::Round(base::Clamp01(channel) * 255));
      });
  }
  if (_texture) _texture->Replace(std::move(image));
  else _texture = std::make_unique<engine::Texture>("sprint sky", std::move(image));
  SetTexture(gradient, _texture.get());
}

void AscSkyView::Frame() {
  Vec2 size = transform().Size();
  if (size.x <= 0 || size.y <= 0) return;
  float time = static_cast<float>(engine::Time().realTime);
  for (std::size_t i = 0; i < _drifts.size(); ++i) {
    const Drift& drift = _drifts[i];
    float width = clouds[i]->transform().Size().x;
    // Scrolling by 1000 lowers a cloud of depth 1 by 350 at the default parallax; it wraps 200
    // units beyond the lower and upper edge.
    SetPosition(clouds[i],
                {base::Repeat(width + drift.base.x + time * cloudSpeed * drift.speed, size.x + 2 * width) - width,
                 base::Repeat(drift.base.y - parallax * _scroll * drift.depth, size.y + 400) - 200});
    // Clouds fade as stars come out, down to half their alpha at a starAlpha of 1.
    SetColor(clouds[i], _sky.cloudColor.WithAlpha(cloudAlpha * (1 - 0.5f * _sky.starAlpha)));
  }
  for (std::size_t i = 0; i < _starPhases.size(); ++i) {
    // The absolute sine keeps the twinkle between 0.45 and 1, so a star dims but doesn't go out.
    float twinkle = 0.45f + 0.55f * std::abs(std::sin(0.8f * time + _starPhases[i]));
    SetColor(stars[i], {0.9f, 0.94f, 1, _sky.starAlpha * twinkle});
  }
}

}  // namespace features
