/*
 * Builds and moves the two rows of the phase bar by copying templates into their tracks. Both keep
 * a StripPosition, a fractional index whose target is set by MoveTo or Play and which Update
 * follows each frame; place, size and opacity come from an item's distance to it. Phase names
 * differ in width, so their centres are measured one after another, while chips stand at even
 * spacing. Build starts by clearing, and leaves the strip empty if its track or template is
 * missing.
 */
#include "match/hud/resolution/resolution_strips.h"

#include "base/maths.h"
#include "content/spells/spell_so.h"
#include "engine/ui/group.h"
#include "engine/ui/panel.h"
#include "match/hud/resolution/framed_picture.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"
#include "ui/loc/loc.h"
#include "ui/style/neon_text.h"

namespace match {
namespace {

using base::Lerp, engine::Graphic;

// Labels and chevrons at or below this alpha are switched off.
constexpr float unseen = 0.01f;

// The bar switches its templates off when it is created, so each copy is switched on here.
Object& CopyOf(engine::Part original, Ref<Object> track, std::string_view name = {}) {
  Object& copy = *Clone(original, track, name);
  copy.SetActive(true);
  return copy;
}

// One fewer than the items: 4 items get 3 chevrons, and 0 or 1 get none. Without a template the
// list stays empty.
std::vector<Ref<Graphic>> ChevronsBetween(std::size_t items, Ref<Graphic> original, Ref<Object> track) {
  std::vector<Ref<Graphic>> chevrons;
  for (std::size_t i = 1; original && i < items; ++i) chevrons.emplace_back(CopyOf(original, track).Get<Graphic>());
  return chevrons;
}

}  // namespace

void StripPosition::Follow(float transition, float delta) {
  // The smoothing time is half the transition, 0.175 s for 0.35 s, and never below 0.01 s, so that
  // a transition of 0 is still a valid time.
  shown = base::SmoothDamp(shown, target, velocity, std::max(transition / 2, 0.01f), delta);
  if (std::abs(shown - target) < 0.001f) shown = target;  // at rest no text has to be made anew
}

// --- phases -----------------------------------------------------------------------------------------------------

void PhaseStrip::Build(ResolutionPhaseFeed::Phases phases) {
  Clear();
  if (!_look.phaseTrack || !_look.phaseLabelTemplate) return;
  std::vector<PhaseColor> colors = ReadPhaseColors(_look.phaseColors);
  for (std::string_view phase : phases) {
    Object& label = CopyOf(_look.phaseLabelTemplate, _look.phaseTrack, "Phase " + std::string(phase));
    engine::Text& text = *label.Get<engine::Text>();
    Color color = ColorOfPhase(phase, colors);
    // A label with a NeonText glows by itself; the others share one material with an underlay.
    if (auto* neon = label.Get<ui::NeonText>()) neon->SetGlowColor(color);
    else GiveUnderlay(text);
    _labels.push_back({std::string(phase), text, color});
  }
  // Writes the names and measures their widths, which the first Measure needs.
  Write();
  _chevrons = ChevronsBetween(_labels.size(), _look.phaseChevronTemplate, _look.phaseTrack);
  // The target is 0 again and the velocity gone, so the strip slides in from 0.9 of a phase before
  // the first.
  _position = {.shown = -_look.phaseEntryOffset};
}

// Also runs when the language changes. The widths change with the names, and the next Update
// places the labels by them.
void PhaseStrip::Write() {
  for (Label& label : _labels) {
    if (!label.text) continue;
    label.text->text = ui::Loc::T(ResolutionPhaseFeed::NameKey(label.phase));
    label.width = label.text->PreferredSize().x;
  }
}

// Made once per Build, from the material or font of the first label that needs it. The strip owns
// it and the labels are only handed the pointer, so it has to last as long as they do. Softness
// and dilation are fixed here, while Light sets the colour for each label.
void PhaseStrip::GiveUnderlay(engine::Text& text) {
  if (!_underlaid) {
    const engine::Material& source =
        text.material ? *text.material : (text.font ? text.font : engine::Font::Default())->OwnMaterial();
    _underlaid = std::make_unique<engine::Material>(source, source.Name() + " (phases)");
    _underlaid->SetFeature("UNDERLAY_ON", true);
    _underlaid->Set("_UnderlaySoftness", _look.glowSoftness);
    _underlaid->Set("_UnderlayDilate", _look.glowDilate);
  }
  text.material = _underlaid.get();
}

// Sets only the target; Update does the sliding. If a phase is listed twice, the first one is
// taken.
std::optional<Color> PhaseStrip::MoveTo(std::string_view phase) {
  auto label = std::ranges::find(_labels, phase, &Label::phase);
  if (label == _labels.end()) return std::nullopt;
  _position.target = static_cast<float>(label - _labels.begin());
  return label->color;
}

void PhaseStrip::Update(float delta) {
  if (IsEmpty()) return;
  _position.Follow(_look.phaseTransition, delta);
  float chevronWidth = _look.phaseChevronTemplate ? _look.phaseChevronTemplate->transform().Size().x : 0;
  float between = 2 * _look.phaseGap + chevronWidth;
  // Measure has to come before ScrollOffset and the placing below, since both read this frame's
  // centres.
  Measure(between);
  float offset = ScrollOffset();
  for (const Label& label : _labels) {
    SetPosition(label.text, {label.center - offset, 0});
    SetScale(label.text, label.scale);
    SetColor(label.text, Lerp(Color{}, label.color, _look.faceTint).WithAlpha(label.alpha));
    SetActive(label.text, label.alpha > unseen);
    if (label.text) Light(label);
  }
  // There is at most one chevron fewer than labels, so i + 1 is always a label. A chevron is as
  // pale as the paler of its two neighbours.
  for (std::size_t i = 0; i < _chevrons.size(); ++i) {
    float alpha = std::min(_labels[i].alpha, _labels[i + 1].alpha);
    SetPosition(_chevrons[i], {_labels[i].center + _labels[i].HalfWidth() + between / 2 - offset, 0});
    SetAlpha(_chevrons[i], alpha);
    SetActive(_chevrons[i], alpha > unseen);
  }
}

// The neighbours of the current phase are smaller and paler; those beyond them fade away.
void PhaseStrip::Measure(float between) {
  for (std::size_t i = 0; i < _labels.size(); ++i) {
    Label& label = _labels[i];
    label.distance = std::abs(static_cast<float>(i) - _position.shown);
    label.scale = Lerp(1.0f, _look.sideScale, label.distance);
    // With the defaults, a label at distance 1 has alpha 0.55 * 1, and one at distance 2 has alpha
    // 0.
    label.alpha = Lerp(1.0f, _look.sideAlpha, label.distance) * Lerp(1.0f, 0.0f, label.distance - 1);
    // Goes from left to right, as each centre builds on the one before. With widths 100 and 80,
    // scales 1 and 0.6 and 34 between them, the second centre is 0 + 50 + 34 + 24 = 108.
    label.center = i == 0 ? 0 : _labels[i - 1].center + _labels[i - 1].HalfWidth() + between + label.HalfWidth();
  }
}

float PhaseStrip::ScrollOffset() const {
  // Before the first phase there is nothing to interpolate from, so the distance to the second one
  // serves as the step, or the width of a lone label. At -0.9 and a centre of 108 the offset is
  // -97.2, which puts the first label 97.2 to the right of the middle.
  if (_position.shown < 0) return _position.shown * (_labels.size() > 1 ? _labels[1].center : _labels[0].width);
  // The size must not be 0 here, which the early return in Update ensures. At 1.25 the offset lies
  // a quarter of the way from the second centre to the third.
  std::size_t last = _labels.size() - 1, from = std::min(static_cast<std::size_t>(_position.shown), last);
  return Lerp(_labels[from].center, _labels[std::min(from + 1, last)].center,
              _position.shown - static_cast<float>(from));
}

void PhaseStrip::Light(const Label& label) const {
  static const Name softness = "_OutlineSoftness", glowColor = "_GlowColor", underlayColor = "_UnderlayColor";
  // At distance 1 the defaults give 0.55 * 0.85 * 0.6, about 0.28.
  float glow = label.alpha * _look.currentGlow * Lerp(1.0f, _look.sideGlow, label.distance);
  const ui::NeonText* neon = label.text->object().Get<ui::NeonText>();
  // Written to the label's own properties, so that labels sharing a material can still differ in
  // colour and blur.
  engine::Properties& own = label.text->own;
  own.Set(softness, Lerp(0.0f, _look.sideBlur, label.distance));
  own.Set(underlayColor, label.color.WithAlpha(glow * (neon ? neon->underlayAlpha : 1)));
  if (neon) own.Set(glowColor, label.color.WithAlpha(glow));
}

// Harmless on an empty strip, which matters because the hidden bar calls it every frame. The
// position is left for Build to reset.
void PhaseStrip::Clear() {
  for (const Label& label : std::exchange(_labels, {})) engine::Destroy(label.text);
  for (Ref<Graphic> chevron : std::exchange(_chevrons, {})) engine::Destroy(chevron);
  _underlaid.reset();
}

// --- spells -----------------------------------------------------------------------------------------------------

void SpellStrip::Build(ResolutionPhaseFeed::Chips chips, Color color) {
  Clear();
  if (!_look.spellTrack || !_look.spellChipTemplate) return;
  for (const ResolutionSpellChip& chip : chips) AddChip(chip, color);
  _chevrons = ChevronsBetween(_chips.size(), _look.spellChevronTemplate, _look.spellTrack);
  for (Ref<Graphic> chevron : _chevrons) SetTint(chevron, color);
  // The first chip starts one spacing to the right of the middle and slides in.
  _position = {.shown = -1};
}

// A chip without a spell keeps its place in the row, with an empty picture and its tooltip
// disabled.
void SpellStrip::AddChip(const ResolutionSpellChip& chip, Color color) {
  const content::SpellSO* spell = chip.Spell;
  Object& view = CopyOf(_look.spellChipTemplate, _look.spellTrack, "Spell " + (spell ? spell->Id.String() : "?"));
  ShowPicture(view.Find("Icon"), spell ? spell->icon : content::SpriteId());
  if (Object* border = view.Find("Border")) SetTint(border->Get<Graphic>(), color);
  engine::Group& group = engine::GroupOf(view);
  group.isInteractable = false;
  if (auto* tooltip = view.Get<SpellRowTooltipTrigger>()) {
    if (spell) tooltip->SetupSpell(spell->LocalizedName(), spell->LocalizedDescription(), spell->Id, nullptr);
    tooltip->SetEnabled(spell);
  }
  _chips.push_back({chip.Key, group});
}

void SpellStrip::Play(ResolutionPhaseFeed::Keys keys) {
  std::size_t count = 0, sum = 0;
  for (std::size_t i = 0; i < _chips.size(); ++i) {
    _chips[i].isPlaying = std::ranges::find(keys, _chips[i].key) != keys.end();
    if (!_chips[i].isPlaying) continue;
    ++count;
    sum += i;
  }
  // Several spells at once are centred together: chips 1 and 2 give 1.5, so they stand half a
  // spacing to each side. If no key matches, no chip is playing and the strip keeps its target.
  if (count > 0) _position.target = static_cast<float>(sum) / static_cast<float>(count);
}

void SpellStrip::Update(float delta) {
  _position.Follow(_look.spellTransition, delta);
  for (std::size_t i = 0; i < _chips.size(); ++i) {
    auto [key, group, isPlaying] = _chips[i];
    if (!group) continue;
    float away = static_cast<float>(i) - _position.shown;
    float scale = isPlaying ? _look.currentSpellScale : _look.sideSpellScale;
    SetPosition(group, {away * _look.spellSpacing, 0});
    // The share of the way covered depends on the frame's length, about 18% in 1/60 s, so the
    // scale changes at the same pace at any frame rate.
    SetScale(group, Lerp(group->transform().LocalScale().x, scale, 1 - std::exp(-12 * delta)));
    // A playing chip is fully opaque however far it stands from the middle.
    group->alpha = isPlaying ? 1 : FallOff(std::abs(away), 1);
    group->blocksPointer = group->alpha > 0.3f;
  }
  for (std::size_t i = 0; i < _chevrons.size(); ++i) {
    // Chevron i stands halfway between chips i and i + 1.
    float away = static_cast<float>(i) + 0.5f - _position.shown;
    SetPosition(_chevrons[i], {away * _look.spellSpacing, 0});
    SetAlpha(_chevrons[i], FallOff(std::abs(away), 0.9f));
  }
}

float SpellStrip::FallOff(float distance, float top) const {
  // From top in the middle to 0.6 one chip away, then down to 0 at the visible radius: with a
  // radius of 3, distance 2 gives 0.3. The radius is held above 1 so that the division below never
  // meets 0.
  if (distance <= 1) return Lerp(top, _look.sideSpellAlpha, distance);
  return Lerp(_look.sideSpellAlpha, 0.0f, (distance - 1) / (std::max(_look.spellVisibleRadius, 1.01f) - 1));
}

void SpellStrip::Clear() {
  for (const Chip& chip : std::exchange(_chips, {})) engine::Destroy(chip.group);
  for (Ref<Graphic> chevron : std::exchange(_chevrons, {})) engine::Destroy(chevron);
}

}  // namespace match
