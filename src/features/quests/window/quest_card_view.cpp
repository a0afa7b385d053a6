/*
 * Fills a quest card, colours it for its state and keeps it moving. Bind stores the quest and its
 * reward kind, writes the texts and ends in SetState, which switches parts and colours. From then
 * on Frame eases the body to its resting place and pulses the lights, both according to the stored
 * state. CardMoves holds the longer moves as sequences; those that move the body need AnimLock
 * set, or Settle would pull against them in every frame.
 */
#include "features/quests/window/quest_card_view.h"

#include "base/random.h"
#include "features/parts.h"
#include "features/quests/quest_facts.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/identity/rarity_badge.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace features {

using ui::Loc, ui::RealTween, ui::Rgb;

void QuestCardView::Created() {
  _phase = base::SharedRandom().Between(0, 10);
  // Read once, so that Shine sways the crown about a fixed point and its offsets don't add up.
  _crownBase = PositionOf(crown);
}

// The array is indexed by the kind's number, so its order must follow QuestRewardKind, here and in
// AmountColorOf.
Color QuestCardView::TintOf(QuestRewardKind kind) const {
  return std::array{tintGold, tintDiamonds, tintXp, tintChest}[static_cast<int>(kind)];
}

Color QuestCardView::AmountColorOf(QuestRewardKind kind) const {
  return std::array{amountGold, amountDiamonds, amountXp, amountChest}[static_cast<int>(kind)];
}

void QuestCardView::Bind(const QuestInfo& quest, QuestCardState state) {
  _quest = quest;
  // Must be set before SetState runs at the end, which takes the tint and the amount's colour from
  // it.
  _kind = KindOf(quest);
  SetText(titleText, quest.Description);
  SetText(amountText, AmountOf(quest));
  SetText(claimLabel, Loc::TOr("quests.claim", "RÉCUPÉRER"));
  SetText(claimedLabel, Loc::TOr("quests.claimed", "RÉCUPÉRÉE"));
  SetText(nearText, Loc::TOr("quests.near", "ENCORE {0} !", Remaining(quest)));

  Ref<Sprite> icon = QuestScreenSO::IconOf(_kind);
  ShowSprite(rewardIcon, icon);
  SetActive(xpBadge, _kind == QuestRewardKind::Xp && !icon);
  ShowRewardObject();

  // A lit or claimed card shows a full ring whatever its numbers say. Testing the target here also
  // keeps the division below from meeting a zero.
  bool isFull = quest.Target < 1 || IsLit(state) || state == QuestCardState::Claimed;
  SetFill(ringFill, isFull ? 1 : base::Clamp01(static_cast<float>(quest.Progress) / static_cast<float>(quest.Target)));
  SetText(progressText, base::Format("<color={0}>{1}</color><color=#6f7aa6> / {2}</color>",
                                     base::ColorText(arcProgress), ShownProgress(quest), quest.Target));
  SetState(state);
}

void QuestCardView::ShowRewardObject() {
  ui::CosmeticInfo item;
  // Only the first item is shown. Without one, or without an icon for it, the picture is hidden,
  // so nothing remains from an earlier Bind.
  if (!_quest.RewardItems.empty()) item = ui::CosmeticIconResolver::Resolve(_quest.RewardItems.front());
  SetActive(rewardObject, static_cast<bool>(item.Icon));
  if (!item.Icon || !rewardObject) return;
  SetSprite(rewardObject, item.Icon);
  ui::RarityBadge::AttachCorner(rewardObject, item.Rarity, ui::BadgeSize::Small, {0, 0});
}

// Neighbours show different parts of one sky.
void QuestCardView::ShowSkySlice(int index) {
  if (!sky || !skySprite) return;
  // Each slice is 0.2 of the width, so a left edge below 0.8 keeps it inside the sprite. Cards 0
  // to 3 start at 0.05, 0.28, 0.51 and 0.74; card 4 would start at 0.97 and wraps to 0.17.
  float left = base::Repeat(0.23f * static_cast<float>(index) + 0.05f, 0.8f);
  Vec2 whole = skySprite->size;
  sky->texture = skySprite->texture;
  sky->uv = skySprite->UvOf({left * whole.x, 0.05f * whole.y, 0.2f * whole.x, 0.9f * whole.y});
}

void QuestCardView::SetState(QuestCardState state) {
  _state = state;
  bool isLit = IsLit(state), isClaimed = state == QuestCardState::Claimed, isNear = state == QuestCardState::Near;
  // Lit is tested before claimed, and a card that is neither takes the last colour.
  auto byState = [&](Color lit, Color claimed, Color other) { return isLit ? lit : isClaimed ? claimed : other; };
  const Color white, tint = TintOf(_kind);

  SetColor(border, byState(gold, borderClaimed, borderProgress));
  SetColor(overlay, byState(overlayClaim, overlayClaimed, overlayProgress));
  SetColor(topStrip, byState(gold, borderClaimed, tint));
  SetColor(bottomGlow, isLit ? gold.WithAlpha(0.3f) : tint.WithAlpha(0.22f));
  for (Ref<Graphic> corner : corners) SetColor(corner, byState(gold, Rgb(0x3A4270), frameGold));
  SetColor(sky, byState(white, {0.55f, 0.55f, 0.65f, 1}, white));
  SetColor(ringFill, byState(gold, arcClaimed, arcProgress));
  SetColor(ringHalo, (isLit ? gold : arcProgress).WithAlpha(0.5f));
  SetColor(rewardIcon, byState(white, {0.42f, 0.42f, 0.48f, 0.9f}, white));
  SetColor(amountText, byState(white, Rgb(0x6F7AA6), AmountColorOf(_kind)));
  SetColor(titleText, isClaimed ? titleDim : titleLight);
  if (xpBadge) GroupOf(*xpBadge).alpha = isClaimed ? 0.4f : 1;

  SetActive(outerGlow, isLit);
  SetActive(bottomGlow, !isClaimed);
  SetActive(ringHalo, isLit || isNear);
  SetActive(seal, isClaimed);
  SetActive(progressPill, !isLit && !isClaimed);
  SetActive(claimButton, isLit);
  // The button is seen in every lit state but can be pressed only in Claim.
  SetInteractable(claimButton, state == QuestCardState::Claim);
  SetActive(claimedLabel, isClaimed);
  SetActive(crown, isLit);
  SetActive(badgeDot, state == QuestCardState::Claim);
  SetActive(nearTag, isNear);
  for (Ref<Graphic> sparkle : sparkles) SetActive(sparkle, isLit);
}

void QuestCardView::ShowBack(bool showsBack) {
  SetActive(back, showsBack);
  SetActive(front, !showsBack);
}

float QuestCardView::BaseLift() const {
  return IsLit(_state) ? claimLift : _state == QuestCardState::Claimed ? claimedDrop : 0;
}

void QuestCardView::Frame() {
  // Only the settling stops under the lock; the lights go on pulsing while a sequence moves the
  // card.
  if (body && !AnimLock) Settle(static_cast<float>(engine::Time().realDelta));
  Shine(static_cast<float>(engine::Time().realTime) + _phase);
}

void QuestCardView::Settle(float delta) {
  // A claimed card does not rise under the pointer. A pressed one shrinks to 0.95 even while
  // hovered.
  bool isRaised = _hover && _state != QuestCardState::Claimed;
  // The exponent makes the pace independent of the frame rate: a frame of 1/60 second covers about
  // 21% of the remaining way, and two of them cover as much as one of 1/30.
  float scale = Pressed ? 0.95f : isRaised ? hoverScale : 1, step = 1 - std::exp(-14 * delta);
  SetPosition(body, base::Lerp(PositionOf(body), Vec2{0, BaseLift() + (isRaised ? hoverLift : 0)}, step));
  SetScale(body, base::Lerp(body->transform().LocalScale().x, scale, step));
}

void QuestCardView::Shine(float time) {
  // The halo's alpha swings between 0.25 and 0.55.
  if (_state == QuestCardState::Near) SetAlpha(ringHalo, 0.25f + 0.3f * (0.5f + 0.5f * std::sin(3.4f * time)));
  if (!IsLit(_state)) return;
  SetPosition(crown, _crownBase + Vec2{0, 3 * std::sin(2.2f * time)});
  SetAlpha(outerGlow, 0.6f + 0.4f * std::sin(2.6f * time));
  SetAlpha(ringHalo, 0.45f + 0.2f * std::sin(2.6f * time));
  for (std::size_t i = 0; i < sparkles.size(); ++i) {
    // The light runs from 0 to 1, and the offset of 1.7 for each index keeps the sparkles out of
    // step. Their scale follows it from 0.7 to 1.1.
    float light = 0.5f + 0.5f * std::sin(3.1f * time + 1.7f * static_cast<float>(i));
    SetAlpha(sparkles[i], light);
    SetScale(sparkles[i], 0.7f + 0.4f * light);
  }
}

// The slot is the body's local zero, so the starting offset only has to shrink away. OutBack
// carries it slightly past the slot and back, while the tilt and the dealt scale even out.
Sequence CardMoves::MoveToSlot(Ref<Object> body, float seconds) {
  if (!body) co_return;
  Vec2 from = PositionOf(body);
  float tilt = body->transform().LocalRotation().z;
  co_await RealTween(std::max(0.1f, seconds), [=](float u) {
    SetPosition(body, from * (1 - ui::Ease::OutBack(u, 1.2f)));
    SetAngle(body, tilt * (1 - u));
    SetScale(body, base::Lerp(DealtScale, 1.0f, u));
  });
}

Sequence CardMoves::Flip(Ref<QuestCardView> card, float halfSeconds, std::function<void(QuestCardView&)> atMiddle) {
  Ref<Object> flipper = card ? card->flipper : nullptr;
  float half = std::max(0.05f, halfSeconds);
  if (flipper) co_await RealTween(half, [flipper](float u) { SetStretch(flipper, {1 - u * u, 1}); });
  // The side changes while the card has no width, so the swap is not seen. It is done even without
  // a flipper, and the card is tested again because it may have gone during the first half.
  if (card) atMiddle(*card);
  if (flipper) co_await RealTween(half, [flipper](float u) { SetStretch(flipper, {ui::Ease::OutQuad(u), 1}); });
}

Sequence CardMoves::Shake(Ref<Object> flipper, float amplitude, float seconds) {
  if (!flipper) co_return;
  co_await RealTween(seconds, [=](float u) {
    // The time is multiplied back in, so the shake has the same speed at any length: 0.16 seconds
    // make about 11 radians, not quite two swings. The last factor brings it to rest at 0.
    SetPosition(flipper, {std::sin(70 * u * seconds) * amplitude * (1 - u), 0});
  });
}

Sequence CardMoves::SealDrop(Ref<Object> seal, Ref<Object> flipper) {
  if (!seal) co_return;
  Ref<Group> group = GroupOf(*seal);
  co_await RealTween(0.24f, [=](float u) {
    // Falls from 1.9 to 1 and gathers speed: halfway through the time it is still at about 1.68.
    // The sound and the shake follow once it has landed.
    SetScale(seal, 1.9f - 0.9f * u * u);
    SetAlpha(group, u);
  });
  ui::SoundManager::Sfx(&ui::Sounds::questSeal);
  co_await Shake(flipper, 5, 0.16f);
}

}  // namespace features
