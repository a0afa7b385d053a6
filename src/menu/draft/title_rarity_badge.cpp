/*
 * Colours a title plate by rarity, plays its entrance and keeps it moving afterwards. The entrance
 * is drawn as a function of the seconds passed, with plate, burst and rays each reading the same
 * time. When it ends, or when it is skipped, the idle clock starts, and from then on the frame
 * update animates glow, icon, gloss and rays from that clock. Hiding stops the sequence and clears
 * the clock, so every showing starts from the same state.
 */
#include "menu/draft/title_rarity_badge.h"

#include "menu/draft/poses.h"

namespace menu {
namespace {

using enum content::CosmeticRarity;
using Colors = content::CosmeticRarityInfo;

struct Arrival {
  float seconds;
  std::size_t sparks;
};
// Indexed by the numeric value of the rarity, so a new rarity needs an entry at its place. The
// largest spark count, 8, must not exceed the number of SparkTargets.
constexpr Arrival entrances[] = {{0.45f, 0}, {0.5f, 4}, {0.65f, 6}, {0.75f, 8}};  // by rarity
constexpr Vec2 SparkTargets[] = {{-110, 40}, {115, 36}, {-90, -38}, {100, -40},
                                 {-150, 0},  {155, 6},  {-30, 58},  {40, -56}};
// The Legendary entrance fades its rays down to restingRays, the same value ShowStatic sets, so
// both ways of showing end alike.
constexpr float entranceSeconds = 1.6f, raysPeriod = 10, restingRays = 0.55f;

void Turn(Part part, base::Vec3 degrees) {
  if (part) part->transform().SetLocalRotation(degrees);
}

}  // namespace

content::CosmeticRarity TitleRarityBadge::RarityFromPercent(float percent) {
  // Written as a negation so that NaN lands here together with negative numbers.
  if (!(percent >= 0)) return Common;
  // The bounds belong to the commoner side: 0.9 is Legendary, 1 is Epic, 5 is Rare and 25 is
  // Common.
  return percent < 1 ? Legendary : percent < 5 ? Epic : percent < 25 ? Rare : Common;
}

void TitleRarityBadge::Set(std::string_view text, CosmeticRarity rarity) {
  _rarity = rarity;
  SetText(label, text);
  Color border = Colors::Border(rarity), highlight = Colors::Highlight(rarity).WithAlpha(0);
  SetColor(frame, border);
  SetColor(core, Colors::Fill(rarity));
  SetColor(coreTop, Colors::FillTop(rarity));
  auto index = static_cast<std::size_t>(rarity);
  // A rarity beyond the list gets no sprite, and the next line then switches the icon off.
  SetSprite(icon, index < rarityIcons.size() ? rarityIcons[index] : nullptr);
  if (icon) icon->SetEnabled(static_cast<bool>(icon->sprite));
  SetActive(rim, IsLegendary());
  float inset = IsLegendary() ? 4 : 2;
  for (Ref<Graphic> fill : {core, coreTop})
    if (fill) fill->transform().SetOffsets({inset, inset}, {-inset, -inset});

  // From here the effects take their colours at zero alpha and stay unseen until an entrance,
  // ShowStatic or Frame raises them. Calling Set after ShowStatic would therefore put out the
  // resting rays.
  SetColor(glow, border.WithAlpha(0));
  SetColor(ring, border.WithAlpha(0));
  SetColor(halo, highlight);
  for (Ref<Graphic> spark : sparks) SetColor(spark, highlight);
  SetColor(rays, IsLegendary() ? Color{1, 0.83f, 0.42f, 0} : border.WithAlpha(0));
  for (Ref<Graphic> twinkle : twinkles) {
    SetColor(twinkle, {1, 0.9f, 0.6f, 0});
    SetActive(twinkle, IsLegendary());
  }
  SetActive(gloss, rarity >= Epic);
}

void TitleRarityBadge::Hide() {
  // The sequence stops first, so that a delayed or running entrance cannot bring the plate back.
  StopSequences();
  _idleStart.reset();
  SetAlpha(group, 0);
  if (fx)  // they may lie outside the group
    for (Graphic* effect : fx->AllInChildren<Graphic>(engine::Inactive::Include)) SetAlpha(effect, 0);
}

void TitleRarityBadge::Play(float delay) {
  Hide();
  Start(Enter(delay));
}

void TitleRarityBadge::ShowStatic() {
  Hide();
  SetLook(rays, 1, IsLegendary() ? restingRays : 0);
  Settle();
}

void TitleRarityBadge::Settle() {
  SetAlpha(group, 1);
  SetScale(badge, 1);
  Turn(badge, {});
  // Setting this is what lets Frame begin the idle movement, counted from zero.
  _idleStart = RealNow();
}

void TitleRarityBadge::MoveFxTo(Part layer) {
  // The world placement is kept, so the effects do not jump when they change parent.
  if (fx && layer && fx->Parent() != layer.Get()) fx->SetParent(layer.Get(), Object::Keep::World);
}

void TitleRarityBadge::LateFollowNow() {
  // Effects inside this object move along by themselves; only those moved to another layer need to
  // be carried after the badge.
  if (fx && badge && !fx->IsInside(object())) fx->transform().SetPosition(badge->transform().Position());
}

// --- the entrance ---

Sequence TitleRarityBadge::Enter(float delay) {
  if (delay > 0) co_await engine::RealSeconds(delay);
  co_await DrawFor(entranceSeconds, [this](float t) {
    // The plate finishes earlier than the whole entrance and then rests at 1 while burst and rays
    // go on.
    DrawPlate(Clamp01(t / entrances[static_cast<int>(_rarity)].seconds));
    DrawBurst(t);
    DrawRays(t);
  });
  Settle();
}

void TitleRarityBadge::DrawPlate(float a) {
  // Full opacity comes before the movement ends: at a = 0.56 for Legendary, at 0.71 for the
  // others.
  SetAlpha(group, Clamp01(a * (IsLegendary() ? 1.8f : 1.4f)));
  switch (_rarity) {
    case Common: return SetScale(badge, 0.92f + 0.08f * Ease::OutCubic(a));
    case Rare: return SetScale(badge, Ease::Pop(a, 0.3f, 1.15f, 0.7f));
    case Epic:
      // The plate tips from 90 degrees, edge on, past flat to -14 at a = 0.6, then eases back to
      // 0.
      Turn(badge,
           {a < 0.6f ? 90 - 104 * Ease::OutCubic(a / 0.6f) : -14 + 14 * Ease::OutCubic((a - 0.6f) / 0.4f), 0, 0});
      return SetScale(badge, Ease::Pop(a, 0.6f, 1.1f, 0.6f));
    case Legendary: return SetScale(badge, Bounce(a, 2.6f, 0.88f, 0.55f, 1.07f, 0.75f));
  }
}

void TitleRarityBadge::DrawBurst(float t) {
  float h = Ease::K(t, 0.1f, 0.9f), r = Ease::K(t, 0.15f, 0.75f);
  SetLook(halo, 0.2f + 1.5f * h, (_rarity == Common ? 0.5f : 0.95f) * Ease::Flash(h, 0.3f));
  if (_rarity != Common) SetLook(ring, 0.2f + 2.1f * Ease::OutCubic(r), Afterglow(r));
  // The smaller count wins, so a layout with fewer sparks than the table asks for is not overrun.
  for (std::size_t i = 0; i < std::min(sparks.size(), entrances[static_cast<int>(_rarity)].sparks); ++i) {
    // Integer division sends the sparks off in pairs: 0 and 1 at 0.2 s, 2 and 3 at 0.25 s, 6 and 7
    // at 0.35 s.
    float s = Ease::K(t, 0.2f + 0.05f * static_cast<float>(i / 2), 0.85f);
    SetPosition(sparks[i], SparkTargets[i] * Ease::OutCubic(s));
    SetLook(sparks[i], 0.3f + 0.8f * s, Afterglow(s));
  }
}

void TitleRarityBadge::DrawRays(float t) {
  // Rise reaches 1 just where fall leaves 0, at q = 0.35, so the Legendary rays pass from growing
  // to settling without a step.
  float q = Ease::K(t, 0.05f, IsLegendary() ? 1.4f : 1.3f), rise = q / 0.35f, fall = (q - 0.35f) / 0.65f;
  Spin(rays, raysPeriod);
  if (_rarity == Epic) SetLook(rays, 0.3f + Ease::OutCubic(q), Ease::Flash(q, 0.35f));
  else if (IsLegendary() && rise < 1) SetLook(rays, 0.3f + 0.95f * rise, rise);
  else if (IsLegendary()) SetLook(rays, Lerp(1.25f, 1.0f, fall), Lerp(1.0f, restingRays, fall));
}

// --- afterwards ---

void TitleRarityBadge::Frame() {
  if (!_idleStart || _rarity == Common) return;
  float u = RealNow() - *_idleStart;
  // Swings between 0.35 and 0.8 once in two seconds.
  SetAlpha(glow, 0.35f + 0.45f * (0.5f + 0.5f * Wave(u / 2)));
  if (_rarity == Rare) return SetScale(icon, 1 + 0.11f * Breath(u / 1.6f));
  Shine(u);
  if (!IsLegendary()) return;
  SetAngle(rim, -360 * u / 2.2f);
  Spin(rays, raysPeriod);
  for (std::size_t i = 0; i < twinkles.size(); ++i) Twinkle(twinkles[i], u + 0.7f * static_cast<float>(i), 2.2f, 0.8f);
}

// After a rest the icon turns once, and light passes over the plate.
void TitleRarityBadge::Shine(float u) {
  // For the first 45 percent of a period d stays 0, which is the rest: 0.9 s of the 2 s for
  // Legendary.
  float period = IsLegendary() ? 2 : 2.6f, d = Ease::K(std::fmod(u, period) / period, 0.45f, 0.55f);
  // Eases in and out; both branches give 0.5 at d = 0.5, so the turn has no jerk halfway.
  float turned = d < 0.5f ? 4 * d * d * d : 1 - std::pow(2 - 2 * d, 3.0f) / 2;
  Turn(icon, {0, 360 * turned, 0});
  // At rest the gloss is parked a whole plate width to the left.
  SetX(gloss, WidthOf(badge) * (d > 0 ? Lerp(-0.6f, 0.6f, d) : -1));
  SetOpacity(gloss, 0.8f * Arch(d));
}

}  // namespace menu
