/*
 * Moves quest cards and claimed rewards over the window. A deal is one sequence that awaits its
 * stages in turn: cards are hidden with their backs up, stacked, flown to their slots, then turned
 * and unlocked. A payout instead starts several sequences on the host, which meet again in one
 * arrival callback that sets the balance counting. The shown numbers and flight counts are shared
 * by these sequences, so Clear has to follow whenever the host's sequences are stopped.
 */
#include "features/quests/window/quest_flights.h"

#include <numbers>

#include "base/random.h"
#include "base/storage.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "engine/ui/clip.h"
#include "features/parts.h"
#include "menu/shell/bars/currency_display.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using base::Lerp, ui::RealTween, ui::SoundManager, ui::Sounds;

using Cards = std::vector<Ref<QuestCardView>>;

// Flying cards are not cut off by their rows. The clips come back also when the deal is stopped.
class Unclipped {
 public:
  // Only enabled clips are taken. Cards that share a clip therefore list it once, and a clip that
  // was off before stays off afterwards.
  explicit Unclipped(const Cards& cards) {
    for (Ref<QuestCardView> card : cards)
      if (auto* clip = card ? card->object().InParents<engine::Clip>() : nullptr; clip && clip->IsEnabled())
        _clips.emplace_back(clip)->SetEnabled(false);
  }
  ~Unclipped() {
    for (Ref<engine::Clip> clip : _clips)
      if (clip) clip->SetEnabled(true);
  }

 private:
  std::vector<Ref<engine::Clip>> _clips;
};

// A dozen in one second would pile up: only the last one rings in full.
void PlayTick(bool isLast) {
  const content::SoundEntry& tick = content::Get().sounds.currencyGain;
  SoundManager::Instance().PlaySound(tick.clip, tick.volume * (isLast ? 1 : 0.33f), tick.isVoice);
}

void Stack(const Cards& cards, QuestWindowView& view) {
  // Layouts are rebuilt before world positions are written, so the slots have their places when
  // the bodies go onto the pile.
  RebuildLayouts(view.world());
  base::Vec3 origin = (view.dealOrigin ? view.dealOrigin->transform() : view.transform()).Position();
  for (Ref<QuestCardView> card : cards) {
    if (!card || !card->body) continue;
    card->body->SetActive(true);
    card->body->transform().SetPosition(origin);
    SetAngle(card->body, base::SharedRandom().Between(-7, 7));
    SetScale(card->body, CardMoves::DealtScale);
  }
}

Sequence FlyOut(Ref<Component> host, Ref<QuestWindowView> view, Cards cards) {
  // Read before the first wait, because the view may be gone after it.
  float seconds = view->dealMoveDuration, stagger = view->dealStagger;
  // Lives in the sequence's own frame, so the clips stay off until the last card has landed.
  Unclipped unclipped(cards);
  co_await engine::NextFrame();
  if (view) Stack(cards, *view);
  co_await engine::RealSeconds(0.25);
  std::vector<engine::SequenceHandle> moves;
  for (Ref<QuestCardView> card : cards) {
    // Moves are started without waiting for them, so they overlap. The stagger passes even for a
    // card that is gone, which keeps the rhythm.
    if (card) moves.push_back(host->Start(CardMoves::MoveToSlot(card->body, seconds)));
    co_await engine::RealSeconds(stagger);
  }
  // Awaiting the moves one after another ends when the slowest has landed.
  for (const engine::SequenceHandle& move : moves) co_await move;
}

// Corners 0 and 2 are diagonal, so their mean is the centre wherever the pivot lies: (0, 0) and
// (100, 40) give (50, 20).
Vec2 MiddleOf(Part part) { return (part->transform().Corners()[0] + part->transform().Corners()[2]) / 2; }

float Within(float reach) { return base::SharedRandom().Between(-reach, reach); }

Sequence Pulse(Ref<Object> chip) {
  // Half a sine wave: scale 1 at the start, 1.14 halfway, and 1 again at the end.
  co_await RealTween(0.3f, [chip](float u) { SetScale(chip, 1 + 0.14f * std::sin(std::numbers::pi_v<float> * u)); });
  SetScale(chip, 1);
}

Sequence FloatUp(Ref<Text> text) {
  Vec2 from = PositionOf(text);
  co_await RealTween(1, [=](float p) {
    SetPosition(text, from + Vec2{0, ui::Ease::OutQuad(p) * 110});
    // Both branches meet at 1.15 when p is 0.15, so the pop has no jump before it settles to 1.
    SetScale(text, p < 0.15f ? Lerp(0.6f, 1.15f, p / 0.15f) : Lerp(1.15f, 1.0f, (p - 0.15f) / 0.85f));
    // The fade takes the last 0.4 s only: at p = 0.8 the factor is 0.5, and so is the alpha.
    SetAlpha(Ref<Graphic>(text), Lerp(1.0f, 0.0f, (p - 0.6f) / 0.4f));
  });
  Destroy(text);
}

}  // namespace

bool QuestDeal::TakeIfNew(const QuestList& quests) {
  std::vector<std::string> keys;
  for (const QuestInfo& quest : quests) keys.push_back(quest.QuestKey);
  // Sorting makes the order of the list irrelevant: b, a and a, b both give "a|b".
  std::ranges::sort(keys);
  std::string signature = base::Join(keys, "|");
  base::Storage& settings = base::StoredSettings();
  if (settings.Text(DealSignatureKey) == signature) return false;
  // Asking uses up the answer: a second call with the same quests returns false. Call this only
  // when a deal will really follow.
  settings.SetText(DealSignatureKey, signature);
  settings.Flush();
  return true;
}

Sequence QuestDeal::Deal(Ref<Component> host, Ref<QuestWindowView> view, Cards cards) {
  float half = view->flipHalfDuration;
  for (Ref<QuestCardView> card : cards) {
    card->AnimLock = true;
    card->ShowBack(true);
    // The body stays hidden until Stack has put it on the pile, or the card would show in its slot
    // for a moment first.
    SetActive(card->body, false);
  }
  co_await FlyOut(host, view, cards);
  for (Ref<QuestCardView> card : cards) {
    host->Start(CardMoves::Flip(card, half, [](QuestCardView& turned) { turned.ShowBack(false); }));
    co_await engine::RealSeconds(0.08);
  }
  // Turns overlap, each starting 0.08 s after the one before. This wait leaves the last card time
  // for both halves of its turn before the locks are lifted.
  co_await engine::RealSeconds(2 * half);
  for (Ref<QuestCardView> card : cards)
    if (card) card->AnimLock = false;
}

void QuestPayout::ShowBalances(int gold, int diamonds) {
  _gold.Show(gold);
  _diamonds.Show(diamonds);
  WriteBalances();
}

void QuestPayout::WriteBalances() {
  SetText(_view.goldText, QuestNumber(_gold.shown));
  SetText(_view.diamondText, QuestNumber(_diamonds.shown));
}

void QuestPayout::Clear() {
  // The stopped sequences can no longer destroy their own pieces and texts, finish a pulse or
  // count a flight down. A flight left over would keep its balance from taking new values.
  if (_view.fxLayer) _view.fxLayer->ClearChildren();
  SetScale(_pulsing, 1);
  _gold.flights = _diamonds.flights = 0;
}

QuestPayout::Balance* QuestPayout::BalanceOf(QuestRewardKind kind) {
  return kind == QuestRewardKind::Gold ? &_gold : kind == QuestRewardKind::Diamonds ? &_diamonds : nullptr;
}

menu::CurrencyDisplay* QuestPayout::MenuBalances() const {
  return _isPage ? _view.world().Find<menu::CurrencyDisplay>() : nullptr;
}

// A page pays into the menu's display, other windows into their own chips. With no target, for a
// chest or a missing display, the pieces rise and fade instead.
Ref<Object> QuestPayout::TargetOf(QuestRewardKind kind) const {
  bool isGold = kind == QuestRewardKind::Gold;
  if (!isGold && kind != QuestRewardKind::Diamonds) return nullptr;
  if (!_isPage) return isGold ? _view.goldChip : _view.diamondChip;
  menu::CurrencyDisplay* display = MenuBalances();
  return !display ? nullptr : isGold ? display->GoldAnchor() : display->DiamondAnchor();
}

void QuestPayout::Pay(QuestCardView& card, int newGold, int newDiamonds) {
  QuestRewardKind kind = card.Kind();
  Ref<Object> target = TargetOf(kind);
  Balance* paid = BalanceOf(kind);
  // Counted before ShowBalances below, so the paid balance holds its old number until the first
  // piece lands. When gold goes from 100 to 150, it stays at 100 during the flight, while diamonds
  // may take their new value at once.
  if (paid) ++paid->flights;
  auto arrive = [=, this, hasArrived = std::make_shared<bool>()] {
    // Each piece carries a copy of this callback, but the flag is shared: the first landing does
    // the work and the later ones return here.
    if (std::exchange(*hasArrived, true)) return;
    SoundManager::Sfx(&Sounds::questRewardFly);
    if (paid) {
      --paid->flights;
      paid->counting.Restart(_host, CountTo(paid, paid == &_gold ? newGold : newDiamonds));
    }
    if (target) _host.Start(Pulse(_pulsing = target));
  };
  SpawnFloatText(card);
  // At least one piece is needed even if flyCount is 0, since only a piece calls arrive and ends
  // the flight.
  int pieces = kind == QuestRewardKind::Chest ? 1 : std::max(1, _view.flyCount);
  for (int i = 0; i < pieces; ++i) _host.Start(FlyPiece(card, target, 0.06f * static_cast<float>(i), arrive));
  ShowBalances(newGold, newDiamonds);
}

Sequence QuestPayout::CountTo(Balance* balance, int value) {
  // Starts from the number now on show, so a payout during an earlier count goes on from there. A
  // double keeps large balances exact, where a float loses single units above 16,777,216.
  co_await RealTween(0.6f, [=, this, from = static_cast<double>(balance->shown)](float u) {
    int shown = base::Round(from + (value - from) * u);
    double now = engine::Time().realTime;
    bool isLast = shown == value;
    // The new number is stored first, whatever the sound does. Ticks are at least 0.06 s apart, a
    // limit both balances share, but the final number may ring sooner.
    if (std::exchange(balance->shown, shown) != shown && (isLast || now - _lastCountSfx >= 0.06)) {
      _lastCountSfx = now;
      PlayTick(isLast);
    }
    WriteBalances();
    if (auto* display = MenuBalances()) display->Write(_gold.shown, _diamonds.shown);
  });
}

Object* QuestPayout::MakePiece(QuestCardView& card) const {
  Part source = card.rewardIcon && card.rewardIcon->isVisible ? Part(card.rewardIcon) : Part(card.xpBadge);
  if (!source || !_view.fxLayer) return nullptr;
  Object* piece = Clone(source, _view.fxLayer);
  piece->SetActive(true);
  SetColor(piece->Get<Picture>(), Color{});
  GroupOf(*piece).alpha = 1;
  // A piece in flight must not catch clicks meant for the cards below it.
  GroupOf(*piece).blocksPointer = false;
  SetSize(piece, source->transform().Size());
  piece->transform().SetPosition(MiddleOf(source));
  return piece;
}

Sequence QuestPayout::FlyPiece(Ref<QuestCardView> card, Ref<Object> target, float delay,
                               std::function<void()> onArrive) {
  if (_view.fxLayer && delay > 0) co_await engine::RealSeconds(delay);
  if (Ref<Object> piece = card ? MakePiece(*card) : nullptr) {
    // Distances below are in the layer's own units and the positions in world space: at scale 0.5,
    // a spread of 26 becomes 13.
    float unit = _view.fxLayer->transform().Scale().x,
          firstScale = card->Kind() == QuestRewardKind::Chest ? 1.1f : 0.8f;
    bool hasTarget = static_cast<bool>(target);
    Vec2 start = MiddleOf(piece) + Vec2{Within(26), Within(18)} * unit;
    Vec2 end = hasTarget ? MiddleOf(target) : start + Vec2{0, 190 * unit};
    Vec2 control = (start + end) / 2 + Vec2{Within(60), 170} * unit;
    co_await RealTween(std::max(0.2f, _view.flyDuration), [=](float u) {
      // Clear may have emptied the layer while the piece was flying.
      if (!piece) return;
      float way = base::Smoothstep(u);
      // A quadratic curve built from nested blends. Halfway it is a quarter start, half control
      // and a quarter end, so it bulges by half the control's distance from the middle, about 85
      // units.
      piece->transform().SetPosition(Lerp(Lerp(start, control, way), Lerp(control, end, way), way));
      SetScale(piece, Lerp(firstScale, hasTarget ? 0.45f : 1.2f, u));
      if (!hasTarget) GroupOf(*piece).alpha = 1 - u * u;
    });
    Destroy(piece);
  }
  // Also called when the card is gone or no piece could be made, or the balance would wait for a
  // landing that never comes.
  onArrive();
}

void QuestPayout::SpawnFloatText(QuestCardView& card) {
  Text* text = ShowCopy(_view.floatTextTemplate, _view.fxLayer);
  if (!text) return;
  text->text = AmountOf(card.Quest());
  text->transform().SetPosition(MiddleOf(card.ringFill ? Part(card.ringFill) : Part(card)));
  _host.Start(FloatUp(text));
}

}  // namespace features
