/*
 * Plays the dealing of the quest cards and remembers for which set of quests it was last played.
 * TakeIfNew compares the set with a signature in the settings. Deal hides the bodies and shows
 * their backs, has FlyOut send them from one stack to their slots, and then turns them over in
 * sequence. The cards stay locked from the first step to the last, so that their own easing does
 * not disturb the flight.
 */
#include "features/quests/window/quest_deal.h"

#include "base/random.h"
#include "base/storage.h"
#include "engine/ui/clip.h"

namespace features {
namespace {

using Cards = std::vector<Ref<QuestCardView>>;

// Flying cards are not cut off by their rows. The clips come back also when the deal is stopped.
class Unclipped {
 public:
  // Only clips found enabled are switched off and noted. A row shared by several cards is noted
  // once, and a clip that was already off stays off afterwards.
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

void Stack(const Cards& cards, QuestWindowView& view) {
  // The slots need their final places first, since the bodies are then set by world position and
  // MoveToSlot measures the way home from there.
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
  Unclipped unclipped(cards);
  co_await engine::NextFrame();
  if (view) Stack(cards, *view);
  co_await engine::RealSeconds(0.25);
  std::vector<engine::SequenceHandle> moves;
  for (Ref<QuestCardView> card : cards) {
    if (card) moves.push_back(host->Start(CardMoves::MoveToSlot(card->body, seconds)));
    co_await engine::RealSeconds(stagger);
  }
  // Waiting for each flight keeps the clips off until the last card has landed.
  for (const engine::SequenceHandle& move : moves) co_await move;
}

}  // namespace

// True once for each change of the set, since the new signature is stored at once. The keys are
// sorted, so b, a and a, b both give "a|b", and progress plays no part.
bool QuestDeal::TakeIfNew(const QuestList& quests) {
  std::vector<std::string> keys;
  for (const QuestInfo& quest : quests) keys.push_back(quest.QuestKey);
  std::ranges::sort(keys);
  std::string signature = base::Join(keys, "|");
  base::Storage& settings = base::StoredSettings();
  if (settings.Text(DealSignatureKey) == signature) return false;
  settings.SetText(DealSignatureKey, signature);
  settings.Flush();
  return true;
}

Sequence QuestDeal::Deal(Ref<Component> host, Ref<QuestWindowView> view, Cards cards) {
  float half = view->flipHalfDuration;
  for (Ref<QuestCardView> card : cards) {
    // Read without a test, so the cards must exist when the deal starts; the steps after the waits
    // allow for cards that have gone.
    card->AnimLock = true;
    card->ShowBack(true);
    SetActive(card->body, false);
  }
  co_await FlyOut(host, view, cards);
  for (Ref<QuestCardView> card : cards) {
    host->Start(CardMoves::Flip(card, half, [](QuestCardView& turned) { turned.ShowBack(false); }));
    co_await engine::RealSeconds(0.08);
  }
  // A half of 0.2 makes a flip of 0.4 seconds, which this gives the last card before the locks
  // come off.
  co_await engine::RealSeconds(2 * half);
  for (Ref<QuestCardView> card : cards)
    if (card) card->AnimLock = false;
}

}  // namespace features
