/*
 * Builds and animates a pill that names a rarity. The Attach functions reuse a badge found under
 * the parent or spawn one from the configured prefab, then call Set, which stores rarity, text and
 * size and brings layers and measures up to date. Frame advances the badge's own clock and moves
 * what its rarity uses: nothing for Common, icon and glint for Rare, a shine as well for Epic, and
 * also turning light and sparkles for Legendary.
 */
#include "ui/identity/rarity_badge.h"

#include <numbers>

#include "base/random.h"
#include "engine/ui/layout_group.h"
#include "ui/identity/rarity_icon.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using namespace engine;
using enum CosmeticRarity;

struct Measures {
  float height, fontSize, characterSpacing, icon, left, right, border, row;
};
const Measures& MeasuresOf(BadgeSize size) {
  // Rows stand in the order of BadgeSize, whose value is the index.
  static constexpr Measures all[] = {
      {22, 11, 6, 14, 5, 9, 1.5f, 26}, {30, 14, 8, 19, 7, 14, 2, 36}, {40, 18, 8, 26, 9, 18, 2, 46}};
  return all[static_cast<int>(size)];
}

void SetHeight(Object& object, float height) {
  auto& element = object.GetOrAdd<LayoutElement>();
  element.min.y = element.preferred.y = height;
}

Object& AddRowBelow(Object& text, std::string_view name, float height) {
  Object& row = text.Parent()->AddChild(name);
  row.MoveAfter(text);
  if (text.Parent()->Get<Column>()) {
    SetHeight(row, height);
    return row;
  }
  const Transform& above = text.transform();
  // Outside a column the row is placed by hand. Both vertical anchors sit on the text's lower
  // anchor and the pivot is at the top, so a text whose lower edge is at -40 gets a row whose top
  // is at -46.
  row.transform().SetAnchors(above.AnchorMin(), {above.AnchorMax().x, above.AnchorMin().y});
  row.transform().SetPivot({above.Pivot().x, 1});
  row.transform().SetSizeDelta({above.SizeDelta().x, height});
  SetPosition(row, {above.AnchoredPosition().x, above.OffsetMin().y - 6});
  return row;
}

float Phase(float time, float period) { return base::Repeat(time, period) / period; }

}  // namespace

std::string RarityBadge::WordsFor(std::string_view typeLabel, CosmeticRarity rarity) {
  // Set takes an empty text as a request for the rarity's bare name, so a missing type still gives
  // a readable badge.
  if (typeLabel.empty()) return "";
  return Loc::TOr("rarity.of_type", "{0} {1}", base::Upper(typeLabel), CosmeticRarityInfo::Name(rarity));
}

Ref<RarityBadge> RarityBadge::Create(Part parent, CosmeticRarity rarity, BadgeSize size, std::string_view text) {
  Ref<RarityScreenSO> config = RarityScreenSO::Instance();
  Object* made = parent && config && config->badgePrefab ? Spawn(config->badgePrefab, parent) : nullptr;
  if (!made) return nullptr;
  made->Rename("RarityBadge");
  RarityBadge* badge = made->Get<RarityBadge>();
  if (badge) badge->Set(rarity, text, size);
  return badge;
}

Ref<RarityBadge> RarityBadge::AttachBelow(Part anchorText, std::optional<CosmeticRarity> rarity, BadgeSize size,
                                          std::string_view text) {
  Object* parent = anchorText ? anchorText->Parent() : nullptr;
  if (!parent || !parent->transform().IsRectangle()) return nullptr;
  // The name includes the text's own, so that differently named texts under one parent keep
  // separate rows.
  std::string name = "RarityRow_" + std::string(anchorText->Name());
  Object* row = parent->Find(name);
  Ref<RarityScreenSO> config = RarityScreenSO::Instance();
  bool shows = rarity && config && config->badgePrefab;
  SetActive(row, shows);
  if (!shows) return nullptr;
  if (engine::IsPhone()) size = BadgeSize::Large;  // for its word
  if (!row) row = &AddRowBelow(*anchorText.Get(), name, MeasuresOf(size).row);
  // Hidden badges count too, or a second one would be spawned into the same row.
  Ref<RarityBadge> badge = row->InChildren<RarityBadge>(Inactive::Include);
  if (!badge) badge = Create(row, *rarity, size, text);
  if (!badge) return nullptr;
  SetActive(badge, true);
  badge->Set(*rarity, text, size);
  const Text* above = anchorText->Get<Text>();
  Align(badge, row, above ? above->align : engine::Align::Left);
  return badge;
}

Ref<RarityBadge> RarityBadge::AttachCorner(Part parent, std::optional<CosmeticRarity> rarity, BadgeSize size,
                                           Vec2 offset) {
  if (!parent) return nullptr;
  Object* old = parent->Find("RarityBadge");
  SetActive(old, rarity.has_value());
  if (!rarity) return nullptr;
  Ref<RarityBadge> badge = old ? Ref(old->Get<RarityBadge>()) : Create(parent, *rarity, size);
  if (!badge) return nullptr;
  // This comes before Set because ShowSize picks the right padding by whether the label is active.
  SetActive(badge->label, size != BadgeSize::Small);  // its word would cover the goods
  badge->Set(*rarity, {}, size);
  badge->transform().SetAnchors({0, 1}, {0, 1});
  badge->transform().SetPivot({0, 1});
  SetPosition(badge, offset);
  SetScale(badge, size == BadgeSize::Small ? 1.3f : 1);
  badge->object().MoveLast();
  return badge;
}

void RarityBadge::Align(Ref<RarityBadge> badge, Part row, engine::Align anchor) {
  if (!badge || !row) return;
  if (Row* group = row->Get<Row>()) group->SetEnabled(false);
  // Alignments count three to a line, so the remainder is the column: 5 % 3 = 2 gives 1, the right
  // edge. As anchor and pivot alike, it sets the badge flush with that edge.
  Vec2 at{static_cast<float>(static_cast<int>(anchor) % 3) / 2, 0.5f};
  badge->transform().SetAnchors(at, at);
  badge->transform().SetPivot(at);
  SetPosition(badge, {});
}

void RarityBadge::Set(CosmeticRarity newRarity, std::string_view text, std::optional<BadgeSize> newSize) {
  rarity = newRarity;
  size = newSize.value_or(size);
  SetText(label, text.empty() ? CosmeticRarityInfo::Name(rarity) : text);
  ShowLayers();
  ShowSize();
}

void RarityBadge::Enabled() {
  _time += base::SharedRandom().Between(0, 3);
  // Passing the present words back keeps a custom text; an empty one becomes the rarity's name.
  Set(rarity, label ? label->text : "");
}

void RarityBadge::ShowLayers() {
  bool isLegendary = rarity == Legendary, shines = isLegendary || rarity == Epic;
  SetColor(frame, isLegendary ? LegendaryFrame : CosmeticRarityInfo::Border(rarity));
  SetColor(body, CosmeticRarityInfo::Fill(rarity));
  SetColor(glow, CosmeticRarityInfo::Border(rarity).WithAlpha(isLegendary ? 0.7f : 0.55f));
  SetActive(gloss, rarity != Common);
  SetActive(glint, rarity != Common);
  SetAlpha(glint, 0);
  SetActive(shine, shines);
  SetActive(glow, shines);
  SetActive(conic, isLegendary);
  for (Ref<Graphic> sparkle : sparkles) {
    SetActive(sparkle, isLegendary);
    SetAlpha(sparkle, 0);
  }
  Ref<RarityScreenSO> config = RarityScreenSO::Instance();
  if (config && config->IconFor(rarity)) SetSprite(icon, config->IconFor(rarity));
  // Undoes a scale left by Frame, which no longer touches the icon once the rarity is Common.
  SetScale(icon, 1);
  SetColor(icon, {});
}

void RarityBadge::ShowSize() {
  const Measures& measures = MeasuresOf(size);
  // A Medium badge has a border of 2, or 3 if Legendary, which then leaves the body 30 - 6 = 24
  // high inside a frame of 30.
  auto border = static_cast<float>(base::Round(measures.border + (rarity == Legendary ? 1 : 0)));
  if (label) {
    label->size = measures.fontSize;
    label->characterSpacing = measures.characterSpacing;
    if (engine::IsPhone() && size == BadgeSize::Small) SetActive(label, false);  // nobody could read it
  }
  if (icon) icon->object().GetOrAdd<LayoutElement>().preferred = {measures.icon, measures.icon};
  if (Row* inside = body ? body->object().Get<Row>() : nullptr) {
    // With the word hidden, the left padding serves both sides and keeps the icon centred.
    inside->padding = {.left = measures.left,
                       .right = label && !label->object().IsActiveSelf() ? measures.left : measures.right};
    inside->spacing = measures.left;
    SetHeight(inside->object(), measures.height - 2 * border);
  }
  if (Row* around = frame ? frame->object().Get<Row>() : nullptr) {
    around->padding = {border, border, border, border};
    around->align = engine::Align::Left;
    SetHeight(around->object(), measures.height);
  }
}

void RarityBadge::Frame() {
  if (rarity == Common) return;
  _time += static_cast<float>(Time().realDelta);
  if (icon) icon->transform().SetLocalScale({RarityIcon::ScaleAt(rarity, _time), 1});
  MoveGlint();
  if (rarity != Rare) MoveShine();
  if (rarity == Legendary) MoveLegend();
}

void RarityBadge::MoveGlint() {
  float u = Phase(_time, rarity == Rare ? 2.4f : rarity == Epic ? 3 : 1.4f);
  // Unseen for 70% of the period, then up and down by half a sine: for Rare it starts at 1.68 s,
  // is brightest at 2.04 s and is gone at 2.4 s.
  float e = u < 0.7f ? 0 : std::sin((u - 0.7f) / 0.3f * std::numbers::pi_v<float>);
  SetAlpha(glint, e);
  SetScale(glint, 0.2f + 0.8f * e);
  SetAngle(glint, 45 * e);
}

void RarityBadge::MoveShine() {
  if (!body) return;
  float u = Phase(_time, rarity == Epic ? 4 : 2.2f);
  // Parked one body width to the left, then swept across: for Epic it waits 2.2 s and crosses in
  // the remaining 1.8 s.
  SetPosition(shine, {body->transform().Size().x * (u < 0.55f ? -1 : base::Lerp(-0.6f, 1.3f, (u - 0.55f) / 0.45f)), 0});
}

void RarityBadge::MoveLegend() {
  SetAngle(conic, -360 * Phase(_time, 1.8f));
  SetAlpha(glow, 0.45f + 0.5f * Swell(_time, 1.8f));
  Color brightest = (CosmeticRarityInfo::FillTop(rarity) * 1.12f).WithAlpha(1);
  SetColor(body, base::Lerp(CosmeticRarityInfo::Fill(rarity), brightest, Swell(_time, 3)));
  float time = _time;
  for (Ref<Graphic> sparkle : sparkles) {
    // Each sparkle runs 0.65 s ahead of the one before. It brightens until d = 0.35 and is dark
    // again as d nears 1, which hides the jump of scale and angle back to the start.
    float d = Phase(std::exchange(time, time + 0.65f), 1.9f);
    SetAlpha(sparkle, d < 0.35f ? d / 0.35f : 1 - (d - 0.35f) / 0.65f);
    SetScale(sparkle, 0.3f + 0.7f * d);
    SetAngle(sparkle, 90 * d);
  }
}

}  // namespace ui
