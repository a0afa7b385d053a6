/*
 * Keeps the champion cards in step with the player's holdings and slides the drawer they lie in.
 * Populate rebuilds the cards only when the listed champions change, but refills them on each
 * call. Highlight colours them from the owned and free flags that the last fill stored, so it
 * belongs after Populate. Card i is read together with entry i of the order. The drawer keeps one
 * openness from 0 to 1, from which its place, arrow and tab all follow.
 */
#include "features/collection/champion_list.h"

#include "content/device/art.h"
#include "features/collection/places.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

using content::PawnSO;

// The server's news may come while a finger lies on a card: it stays.
void CollectionCards::Populate() {
  if (std::vector<const PawnSO*> listed = Holdings::Listed(); listed != _order) {
    DestroyAll(_cards);
    _order = std::move(listed);
    for (const PawnSO* champion : _order)
      if (CollectionCard* card = ShowCopy(pawnChoiceTemplate, championListContent, champion->pawnId.Text())) {
        WhenClicked(card->button, *card, [this, champion] { clicked.Raise(champion); });
        _cards.push_back(card);
      }
  }
  // Runs even when the list is unchanged, since ownership, free rotation and names can change
  // without it.
  for (std::size_t i = 0; i < _cards.size(); ++i) Fill(*_cards[i], *_order[i]);
  auto owned = std::ranges::count_if(_cards, [](Ref<CollectionCard> card) { return card->owned; });
  SetText(championListCount, Holdings::IsOffline() ? "" : base::Format("{0} / {1}", owned, _cards.size()));
}

void CollectionCards::Fill(CollectionCard& card, const PawnSO& champion) {
  card.owned = Holdings::Owns(champion);
  card.free = Holdings::IsInFreeRotation(champion);
  SetSprite(card.portrait, content::Load(champion.GetPortrait(core::EvolutionLevel::Bronze)));
  SetText(card.nameText, champion.LocalizedName());
  SetActive(card.isLocked, !card.owned && !card.free);
  SetActive(card.freeRotation, card.free);
  SetText(card.freeLabel, Holdings::FreeBadge(champion));
}

// Selection wins over the lock: a locked champion that is selected gets the selected colours and
// an undimmed portrait.
void CollectionCards::Highlight(const PawnSO* selected) {
  for (std::size_t i = 0; i < _cards.size(); ++i) {
    CollectionCard& card = *_cards[i];
    bool isSelected = _order[i] == selected, isLocked = !card.owned && !card.free;
    SetColor(card.background, isSelected ? cellSelectedColor : isLocked ? cellLockedColor : cellColor);
    SetColor(card.ring, isSelected ? ringSelectedColor : card.free ? ringFreeColor : ringColor);
    SetColor(card.portrait, isLocked && !isSelected ? portraitLockedColor : Color{});
    SetColor(card.nameText, isSelected ? ringSelectedColor : isLocked ? nameLockedColor : nameColor);
  }
}

const PawnSO* CollectionCards::Neighbour(const PawnSO* of, int step) const {
  if (_order.size() < 2 || !of) return nullptr;
  auto found = std::ranges::find(_order, of);
  auto index = found == _order.end() ? 0 : found - _order.begin();
  // Adding the size before the remainder keeps a step back from going negative: of 5 cards, 0 - 1
  // + 5 gives 4, and 4 + 1 + 5 gives 0. A champion not in the list counts as the first.
  return _order[static_cast<std::size_t>(index + step + std::ssize(_order)) % _order.size()];
}

// --- the drawer ---

void CollectionDrawer::SetOpen(bool open, bool instant) {
  _isOpen = open;
  _slide.Stop();
  if (instant || !object().IsActive()) return Apply(open);
  // Starts from the present openness, so a drawer reversed halfway turns round there instead of
  // jumping.
  _slide = Start(ui::RealTween(listToggleDuration, [this, from = _openness](float t) {
    Apply(base::Lerp<float>(from, _isOpen, base::Smoothstep(t)));
  }));
}

// A phone that is turned has its notch on the other side.
void CollectionDrawer::Frame() { Apply(_openness); }

// The tab of the closed drawer grows by the notch, so that a finger still reaches it.
void CollectionDrawer::Apply(float openness) {
  _openness = openness;
  float inset = UnsafeRim(object()).left;
  SetPosition(object(), {base::Lerp(listClosedX, listOpenX + inset, openness), PositionOf(object()).y});
  // The arrow is mirrored as the drawer opens: its width goes from 1 through 0 to -1.
  SetStretch(listToggleArrow, {1 - 2 * openness, 1});
  if (listToggleButton)
    SetSize(listToggleButton, {listToggleWidth + inset * (1 - openness), listToggleButton->transform().Size().y});
}

}  // namespace features
