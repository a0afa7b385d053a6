/*
 * Draws the wheel of emotes as a disc leaning away from the viewer, and tells which slot a point
 * lies on. The setters and BeginOpen record what should be shown; Frame moves the hover, pointer
 * and tag values towards it and calls Apply while something still changes. Apply lays out slots,
 * pointer and tag from those values and has the tilted meshes rebuilt. Project and Unproject are
 * the two directions of one perspective, so drawing and picking agree.
 */
#include "match/companions/wheel/emote_wheel_view.h"

#include <numbers>

#include "base/maths.h"
#include "base/text.h"
#include "content/device/art.h"
#include "core/rules/cosmetic_defaults.h"
#include "match/companions/wheel/emote_wheel_tilt_vertex.h"
#include "ui/motion/ease.h"

namespace match {
namespace {

using engine::SetAlpha, engine::SetPosition;

float Radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }
Vec2 Towards(float degrees) { return {std::cos(Radians(degrees)), std::sin(Radians(degrees))}; }

// Whether it was not there yet.
bool Approach(float& value, bool isOn, float step) {
  float target = isOn ? 1 : 0;
  // The old value is compared, so the step that lands on the target still counts as a change and
  // gets drawn.
  return std::exchange(value, base::MoveTowards(value, target, step)) != target;
}

void SetWidth(engine::Part part, float width) {
  if (part) engine::SetSize(part, {width, part->transform().Size().y});
}

}  // namespace

FIELDS_OF(EmoteWheelView, plane, slots, pointer, tag, badge, pointerGroup, tagGroup, tagName, badgeText, badgeImage,
          palettes, tiltDegrees, distance, iconRadius, pointerRadius, tagRadius, tagPadding, tagHeight, hoverPop,
          hoverIconScale, hoverSeconds, glowAlpha, introStagger, introSeconds, emptySlotAlpha, deadZone, outerZone)

void EmoteWheelView::Created() {
  for (auto* tilt : object().AllInChildren<EmoteWheelTiltVertex>(engine::Inactive::Include))
    _tilted.emplace_back(tilt->object().Get<engine::Graphic>());
  if (slots.size() > SlotCount) slots.resize(SlotCount);
  Apply();
}

// --- perspective ------------------------------------------------------------------------------------------------

float EmoteWheelView::ScaleAt(float flatY) const {
  // Points higher on the disc are further away and smaller. With distance 1000 and a tilt of 30
  // degrees, y = 200 gives 1000 / 1100, about 0.91, and y = -200 gives 1000 / 900, about 1.11. The
  // floor of 1 keeps the divisor from reaching zero or turning negative.
  return distance / std::max(distance + flatY * Towards(tiltDegrees).y, 1.0f);
}

EmoteWheelView::Projected EmoteWheelView::Project(Vec2 flat) const {
  float scale = ScaleAt(flat.y);
  return {Vec2{flat.x, flat.y * Towards(tiltDegrees).x} * scale, scale};
}

Vec2 EmoteWheelView::Unproject(Vec2 drawn) const {
  constexpr float least = 0.001f;
  Vec2 tilt = Towards(tiltDegrees);
  // Solves Project for the flat y. With distance 1000 and 30 degrees, a flat y of 200 is drawn at
  // about 157.5; here the divisor is about 866 - 78.7 = 787.3, and 157.5 * 1000 / 787.3 leads back
  // to 200. The scale depends on the flat y, so y has to be found before x.
  float divisor = distance * tilt.x - drawn.y * tilt.y;
  float y = drawn.y * distance / (std::abs(divisor) < least ? least : divisor);
  return {drawn.x / ScaleAt(y), y};
}

// From local values, as the whole wheel may have no size while it opens.
base::Affine EmoteWheelView::LocalToPlane(const Object& part) const {
  base::Affine toPlane;
  for (const Object* at = &part; at && at != plane.Get(); at = at->Parent()) {
    const engine::Transform& place = at->transform();
    // Each parent's matrix goes on the left, as it acts after those of its children. The plane's
    // own transform is left out, so the result is in the plane's coordinates.
    toPlane = engine::Matrix::From(place.LocalPosition(), place.LocalRotation(), place.LocalScale()).Flat() * toPlane;
  }
  return toPlane;
}

EmoteWheelView::Picked EmoteWheelView::Pick(Vec2 displayedPoint) const {
  constexpr float halfSlot = 30;  // degrees
  Vec2 flat = Unproject(displayedPoint);
  Picked picked{.angle = AngleOf(flat), .inZone = flat.Length() >= deadZone && flat.Length() <= outerZone};
  int nearest = picked.inZone ? NearestSlot(_filled, picked.angle) : -1;
  // Empty slots are not in _filled, so the nearest filled one may be far off. If that one is at 90
  // degrees, an angle of 118 picks it and 125 picks nothing.
  if (nearest >= 0 && std::abs(AngleBetween(picked.angle, SlotAngle(nearest))) <= halfSlot) picked.index = nearest;
  return picked;
}

// --- what it is told --------------------------------------------------------------------------------------------

void EmoteWheelView::SetEmotes(EmoteList emotes) {
  _filled = 0;
  for (std::size_t i = 0; i < slots.size(); ++i) {
    const content::EmoteSO* emote = i < emotes.size() ? emotes[i] : nullptr;
    // The bit is set before the test for an image, so a slot without one still counts as filled.
    // The new mask shows at the next Apply.
    if (emote) _filled |= 1u << i;
    if (!slots[i].iconImage) continue;
    slots[i].iconImage->sprite = emote ? content::Load(emote->icon) : nullptr;
    slots[i].iconImage->SetEnabled(static_cast<bool>(slots[i].iconImage->sprite));
  }
}

void EmoteWheelView::SetColor(content::RidozColor color) {
  auto palette = std::ranges::find_if(palettes, [color](const auto& one) { return one && one->color == color; });
  if (palette == palettes.end()) return;
  for (const Slot& slot : slots) {
    if ((*palette)->body) engine::SetSprite(slot.body, (*palette)->body);
    if ((*palette)->hot) engine::SetSprite(slot.hot, (*palette)->hot);
    if ((*palette)->glow) engine::SetSprite(slot.glow, (*palette)->glow);
  }
}

void EmoteWheelView::BeginOpen() {
  _hoverT = {};
  _pointerVisible = false;
  _hovered = -1;
  _introTime = _pointerAlpha = _tagAlpha = 0;
  Apply();
}

void EmoteWheelView::SetHovered(int index, const content::EmoteSO* emote) {
  _hovered = index;
  // When the hover ends the tag keeps its text, and Apply leaves it in place, so it fades out
  // unchanged.
  if (index >= 0 && emote) FillTag(*emote);
}

void EmoteWheelView::SetPointer(std::optional<float> angle) {
  _pointerVisible = angle.has_value();
  // Without an angle the old target stays, so the pointer fades out where it is and does not swing
  // away.
  _pointerTarget = angle.value_or(_pointerTarget);
}

// --- how it moves -----------------------------------------------------------------------------------------------

void EmoteWheelView::Frame() {
  constexpr float pointerSpeed = 25, tagSpeed = 1.5f, leastTurn = 0.01f;
  auto delta = static_cast<float>(engine::Time().realDelta);
  float step = hoverSeconds > 0 ? delta / hoverSeconds : 1;
  // Tested before the time advances, so the frame that passes the end of the intro is still drawn
  // in its final state.
  bool isStale = _introTime < introSeconds + SlotCount * introStagger;
  for (int i = 0; i < SlotCount; ++i) isStale |= Approach(_hoverT[static_cast<std::size_t>(i)], i == _hovered, step);
  _introTime += delta;
  // The exponential makes the turn independent of the frame rate: 0.02 seconds cover about 39% of
  // the way, and so do two frames of 0.01.
  float turn = AngleBetween(_pointerAngle, _pointerTarget) * (1 - std::exp(-pointerSpeed * delta));
  _pointerAngle += turn;
  isStale |= std::abs(turn) > leastTurn;
  isStale |= Approach(_pointerAlpha, _pointerVisible, step);
  isStale |= Approach(_tagAlpha, _hovered >= 0, tagSpeed * step);
  if (isStale) Apply();
}

void EmoteWheelView::Apply() {
  for (int i = 0; i < static_cast<int>(slots.size()); ++i) PlaceSlot(i);
  SetPosition(pointer, Towards(_pointerAngle) * pointerRadius);
  engine::SetAngle(pointer, _pointerAngle - 90);
  SetAlpha(pointerGroup, _pointerAlpha);
  if (tag && _hovered >= 0) PlaceTag(_hovered);
  SetAlpha(tagGroup, _tagAlpha);
  // The tilt depends on where a part lies in the plane, so a mesh built before the part moved
  // would keep the lean of its old place.
  for (const auto& graphic : _tilted)
    if (graphic) graphic->MarkMesh();
}

void EmoteWheelView::PlaceSlot(int index) {
  const Slot& slot = slots[static_cast<std::size_t>(index)];
  if (!slot.segment) return;
  // The shift binds before the mask: with _filled at 5, slots 0 and 2 are filled.
  bool isFilled = _filled >> index & 1;
  float angle = SlotAngle(index);
  float opened = introSeconds > 0 ? ui::Ease::K(_introTime, introStagger * static_cast<float>(index), introSeconds) : 1;
  float hover = base::Smoothstep(_hoverT[static_cast<std::size_t>(index)]);
  // Slots grow from 0.7 to full size, running slightly past it before they settle. The icon's
  // radius is multiplied by this too, so icons move outwards as the wheel opens.
  float grown = 0.7f + 0.3f * ui::Ease::OutBack(opened, 1.70158f);

  SetPosition(slot.segment, Towards(angle) * hover * hoverPop);
  engine::SetAngle(slot.segment, angle - 90);
  engine::SetScale(slot.segment, grown);
  SetAlpha(slot.segmentGroup, isFilled ? opened : opened * emptySlotAlpha);
  SetAlpha(slot.hot, hover);
  SetAlpha(slot.glow, hover * glowAlpha);

  // The segment is set in flat coordinates and leaned through its mesh, while the icon gets its
  // projected place and scale directly.
  Projected icon = Project(Towards(angle) * (iconRadius + hover * hoverPop) * grown);  // it stays upright
  SetPosition(slot.icon, icon.point);
  engine::SetScale(slot.icon, grown * base::Lerp(1.0f, hoverIconScale, hover) * icon.scale);
  SetAlpha(slot.iconGroup, isFilled ? opened : 0);
}

// --- the tag ----------------------------------------------------------------------------------------------------

void EmoteWheelView::FillTag(const content::EmoteSO& emote) {
  constexpr float gap = 8, badgeMargins = 16;
  if (!tagName) return;
  engine::SetText(tagName, base::Upper(emote.emoteName.empty() ? emote.emoteId.Text() : emote.emoteName));
  // The width is summed from the left. With a padding of 12, a name of 100 and a badge text of 44,
  // the name is centred at 62, the badge is 60 wide and centred at 150, and the tag ends up 192
  // wide.
  float nameWidth = tagName->PreferredSize().x, width = tagPadding + nameWidth;
  SetWidth(tagName, nameWidth);
  SetPosition(tagName, {tagPadding + nameWidth / 2, 0});

  bool hasBadge = badge && !core::CosmeticDefaults::IsDefaultEmote(emote.emoteId.Text());
  engine::SetActive(badge, hasBadge);
  if (hasBadge) {
    engine::SetText(badgeText, content::CosmeticRarityInfo::Name(emote.rarity));
    engine::SetColor(badgeImage, content::CosmeticRarityInfo::Fill(emote.rarity));
    float badgeWidth = badgeText ? badgeText->PreferredSize().x + badgeMargins : 0;
    SetWidth(badge, badgeWidth);
    SetPosition(badge, {width + gap + badgeWidth / 2, 0});
    width += gap + badgeWidth;
  }
  engine::SetSize(tag, {width + tagPadding, tagHeight});
}

// Beside the slots at the sides it keeps further away, by a part of its width.
void EmoteWheelView::PlaceTag(int index) {
  Vec2 way = Towards(SlotAngle(index));
  float radius = tagRadius + 20 * std::abs(way.y);
  // The tag must have its size from FillTag by now. With tagRadius 200 and a width of 192, a slot
  // at 0 degrees puts it at x = 261.4 on the flat disc, and one at 90 degrees at y = 220.
  Projected place = Project({way.x * (radius + 0.32f * tag->transform().Size().x), way.y * radius});
  SetPosition(tag, place.point);
  engine::SetScale(tag, place.scale);
}

}  // namespace match
