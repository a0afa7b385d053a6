/*
 * Deals a chest's loot as a row of cards, slides the row from card to card and finally gathers
 * them all in a grid. SlotPose and RecapPose work out where a card belongs, Put applies a pose,
 * and the sequences blend from the poses on screen to the new ones. _index is the card in front,
 * and the slides, the pips and the next reveal all go by it.
 */
#include "features/shop/chests/loot_carousel.h"

#include <numbers>

#include "engine/graphics/screen.h"
#include "engine/ui/layout.h"
#include "features/parts.h"
#include "ui/identity/rarity_screen.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

using base::Clamp01, base::Lerp, ui::Ease, ui::RealTween;

constexpr float cardSpacing = 340, cardY = 30, recapTitleClearance = 250;
constexpr Vec2 recapPitch{330, 460};  // a card and its gaps
constexpr Color goldLine = ui::Rgb(0xF0CF7A), pipIdle{0.72f, 0.76f, 0.93f, 0.22f};

CardPose Between(const CardPose& from, const CardPose& to, float k) {
  return {Lerp(from.position, to.position, k), Lerp(from.scale, to.scale, k), Lerp(from.alpha, to.alpha, k),
          Lerp(from.dim, to.dim, k)};
}

}  // namespace

// The front card is full size and undimmed. Its neighbour sits 340 to the side at 0.72, dimmed by
// 0.45, and cards three or more away are invisible.
CardPose SlotPose(int index, int front) {
  int away = index - front;
  return {{away * cardSpacing, cardY}, away ? 0.72f : 1, std::abs(away) < 3 ? 1.0f : 0.0f, away ? 0.45f : 0};
}

// One row of up to five, else two. A grid that would reach the title shrinks towards its bottom edge.
CardPose RecapPose(int index, int count, float stageHeight) {
  // Seven cards make 4 columns and 2 rows. The count must be at least 1, since the columns divide
  // here.
  int columns = count <= 5 ? count : (count + 1) / 2, rows = (count + columns - 1) / columns;
  float scale = std::min({0.8f, 1760 / (columns * recapPitch.x), 640 / (rows * recapPitch.y)});
  float height = recapPitch.y * scale * rows, bottom = 40 - height / 2, limit = stageHeight / 2 - recapTitleClearance;
  // For 7 cards on a stage 1080 high, the scale is 0.696, the height 640 and the bottom -280. The
  // top would be at 360 with a limit of 290, so the scale shrinks by 570 / 640 to about 0.62. It
  // never drops below 0.4 of its first value.
  if (bottom + height > limit) scale *= std::max(0.4f, (limit - bottom) / height);

  // The last row may be shorter and is centred by its own number: 7 cards leave 3 in the second
  // row.
  int row = index / columns, column = index % columns, inRow = std::min(columns, count - columns * row);
  Vec2 pitch = recapPitch * scale;
  return {{pitch.x * (column - (inRow - 1) / 2.0f), bottom + pitch.y * (rows - row - 0.5f)}, scale};
}

void LootCarousel::Created() {
  WhileAlive(engine::ScreenChanged(), [this] {
    // Before the cards are gathered the loop does nothing, because slot poses don't depend on the
    // stage's size.
    for (int i = 0; _isGathered && i < Count(); ++i) Put(i, GatheredPose(i));
  });
}

void LootCarousel::Clear() {
  _isGathered = false;
  // Comes before the cards are destroyed, since a card still in flight is looked up by its index
  // on every step.
  StopSequences();
  StopRarityFx();
  DestroyAll(_cards);
  DestroyAll(_pips);
  SetActive(pipsRoot, false);
  _index = 0;
}

Sequence LootCarousel::Deal(std::vector<net::ChestLootInfo> loot, ChestLook chest) {
  Clear();
  for (const net::ChestLootInfo& one : loot) {
    _cards.emplace_back(ShowCopy(cardTemplate, cardsRoot, "Card"))->Fill(one, chest);
    if (loot.size() > 1) _pips.emplace_back(ShowCopy(pipTemplate, pipsRoot, "Pip"));
  }
  SetActive(pipsRoot, Count() > 1);
  UpdatePips();
  engine::SequenceHandle last;
  for (int i = 0; i < Count(); ++i) last = Start(Fly(i, chest.Mouth()));
  // Waiting for the last card is enough: all flights take 0.62 seconds and the last starts latest.
  // With three cards that is 0.18 + 0.62 = 0.8 seconds.
  co_await last;
}

// In an arc; the cards fan out and straighten.
Sequence LootCarousel::Fly(int index, Vec2 from) {
  // Keeps a card invisible until its turn to fly.
  Put(index, {.alpha = 0});
  if (index > 0) co_await engine::RealSeconds(0.09 * index);
  ui::SoundManager::Sfx(&ui::Sounds::chestCardFly);
  CardPose slot = SlotPose(index, 0);
  co_await RealTween(0.62f, [&](float k) {
    float e = Ease::OutCubic(k);
    Vec2 arc{0, 170 * std::sin(std::numbers::pi_v<float> * k)};
    // Multiplied by the slot's alpha, so cards too far from the front never appear on the way.
    Put(index, {Lerp(from, slot.position, e) + arc, Lerp(0.15f, slot.scale, e), Clamp01(3 * k) * slot.alpha});
    SetAngle(_cards[index], (index - 2) * 14 * (1 - e));
  });
  // Adds the dimming, which the flight leaves out.
  Put(index, slot);
}

Sequence LootCarousel::RevealCurrent() {
  Ref<ChestLootCardView> card = _cards[_index];
  // Also true for a card that is still turning, so it isn't turned twice.
  if (card->IsRevealed()) co_return;
  co_await card->Turn();
  PlayRarityFx(*card);
}

Sequence LootCarousel::RevealNext() {
  co_await SlideTo(_index + 1, 0.35f);
  co_await RevealCurrent();
}

Sequence LootCarousel::RevealAll() {
  // The sound plays only if at least one card was still face down.
  if (!std::ranges::all_of(_cards, [](auto card) { return card->IsRevealed(); }))
    ui::UiSfx::Replace(&ui::Sounds::chestCardReveal);
  for (Ref<ChestLootCardView> card : _cards) card->ShowFace();
  co_await SlideTo(Count() - 1, 0.3f);
}

Sequence LootCarousel::SlideTo(int front, float seconds) {
  StopRarityFx();
  // Set before the slide, so the pips and the check for the last card are already right while it
  // runs.
  _index = front;
  UpdatePips();
  // Taken from the screen and not from the slots, so a slide that breaks off another goes on
  // without a jump.
  std::vector<CardPose> from = Poses();
  co_await RealTween(seconds, [&](float k) {
    for (int i = 0; i < Count(); ++i) Put(i, Between(from[i], SlotPose(i, front), Ease::OutCubic(k)));
  });
}

Sequence LootCarousel::Gather() {
  constexpr float each = 0.55f, stagger = 0.04f;
  SetActive(pipsRoot, false);
  for (Ref<ChestLootCardView> card : _cards) card->Shorten();
  std::vector<CardPose> from = Poses();
  // Five cards take 0.55 + 4 * 0.04 = 0.71 seconds: the last starts at 0.16 and arrives just at
  // the end.
  float seconds = each + stagger * (Count() - 1);
  co_await RealTween(seconds, [&](float k) {
    for (int i = 0; i < Count(); ++i)
      Put(i, Between(from[i], GatheredPose(i), Ease::OutCubic(Ease::K(k * seconds, stagger * i, each))));
  });
  // Set only now, so that a change of screen size doesn't move the cards while the tween does. The
  // tween asks for the target poses on each step anyway.
  _isGathered = true;
}

CardPose LootCarousel::GatheredPose(int index) const {
  return RecapPose(index, Count(), cardsRoot->transform().Size().y);
}

std::vector<CardPose> LootCarousel::Poses() const {
  std::vector<CardPose> poses;
  for (Ref<ChestLootCardView> card : _cards)
    poses.push_back({PositionOf(card), card->transform().LocalScale().x, card->group->alpha, card->dim->color.a});
  return poses;
}

void LootCarousel::Put(int index, const CardPose& pose) {
  ChestLootCardView& card = *_cards[index];
  SetPosition(card, pose.position);
  SetScale(card, pose.scale);
  SetAlpha(card.group, pose.alpha);
  SetAlpha(card.dim, pose.dim);
}

void LootCarousel::UpdatePips() {
  for (int i = 0; i < std::ssize(_pips) && _pips[i]; ++i) {
    Object& pip = _pips[i]->object();
    Vec2 size = i == _index ? Vec2{22, 22} : Vec2{13, 13};
    SetSize(pip, size);
    // A layout element gets the new size as well, so the layout makes room for the larger pip.
    if (auto* room = pip.Get<engine::LayoutElement>()) room->preferred = size;
    SetColor(_pips[i], i <= _index ? goldLine : pipIdle);
    SetActive(pip.Child(0), i == _index);
  }
}

void LootCarousel::PlayRarityFx(ChestLootCardView& card) {
  Ref<ui::RarityScreenSO> config = ui::RarityScreenSO::Instance();
  if (!card.Rarity() || !config || !config->revealFxEnabled || !config->revealFxPrefab) return StopRarityFx();
  // Made on first use and kept by Clear, so later cards and chests reuse it.
  if (!_rarityFx) {
    Object& made = SpawnNeeded(config->revealFxPrefab, cardsRoot);
    made.Rename("RarityRevealFx");
    made.transform().SetAnchors({0, 0}, {1, 1});
    made.transform().SetOffsets({-120, -90}, {120, 150});
    _rarityFx = made.GetOrAdd<ui::RarityRevealFx>();
  }
  _rarityFx->object().MoveFirst();
  _rarityFx->Play(*card.Rarity(), card);
}

void LootCarousel::StopRarityFx() {
  if (IsActive(_rarityFx)) _rarityFx->Stop();
}

}  // namespace features
