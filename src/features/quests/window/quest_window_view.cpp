/*
 * Fills the quest window's sections, header and tooltip from values handed in, and keeps no quest
 * data of its own. Slots and track nodes are copies of hidden templates that pile up in their
 * rows, so Clear has to come before a new fill. ShowStates adds the track nodes, sets the counts
 * and then sizes the cards. Both rows share one slot width, so a node lines up with its card, and
 * a resize works that width out again.
 */
#include "features/quests/window/quest_window_view.h"

#include "features/parts.h"
#include "features/quests/quest_facts.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void QuestSectionView::Clear() {
  for (Part row : {Part(cardRow), Part(trackRow)})
    if (row) row->ClearChildren();
}

Object* QuestSectionView::AddSlot(Part hidden, Part row, std::string_view name) const {
  if (!hidden || !row) return nullptr;
  Object* copy = Clone(hidden, row, name);
  // This width is a starting value, which PlaceCards replaces for slots already in the rows when
  // it runs.
  copy->GetOrAdd<engine::LayoutElement>().preferred.x = cardWidth;
  copy->SetActive(true);
  return copy;
}

// The label counts claimed and lit quests together. With 5 states, 2 claimed and 1 lit, it reads 3
// / 5, the badge shows 1 and the banner stays hidden, as 2 is not 5.
void QuestSectionView::ShowStates(QuestSection section, const std::vector<QuestCardState>& states,
                                  Part trackNodeTemplate) {
  int count = static_cast<int>(states.size()), claimable = 0, done = 0;
  for (QuestCardState state : states) {
    bool isDone = state == QuestCardState::Claimed;
    claimable += IsLit(state);
    done += isDone;
    if (Object* node = AddSlot(trackNodeTemplate, trackRow)) {
      SetActive(node->Find("Empty"), !IsLit(state) && !isDone);
      SetActive(node->Find("Ready"), IsLit(state));
      SetActive(node->Find("Done"), isDone);
    }
  }
  SetActive(trackLabel, count > 0);
  SetText(trackLabel, Loc::TOr("quests.track", "{0} / {1} accomplies",
                               base::Format("<color=#F2C14E>{0}</color>", done + claimable), count));
  ShowTitles(section);
  SetActive(claimableBadge, claimable > 0);
  SetText(claimableText, Loc::TOr("quests.to_claim", "{0} à récupérer", claimable));
  // An empty section also has done equal to count, so the test for count > 0 keeps the banner
  // away. PlaceCards must follow, because it takes the banner's width off the room if the banner
  // is active.
  SetActive(doneBanner, count > 0 && done == count);
  PlaceCards();
  SetActive(emptyText, count == 0);
  SetText(emptyText, Loc::TOr("quests.empty", "Aucune quête pour le moment."));
}

void QuestSectionView::ShowTitles(QuestSection section) {
  if (section == QuestSection::Tournament) {
    for (Ref<Text> text : {titleText, doneTitleText}) SetText(text, Loc::TOr("quests.tab.tournament", "TOURNOI"));
  } else if (section == QuestSection::Daily) {
    SetText(titleText, Loc::TOr("quests.daily", "QUOTIDIENNES"));
    SetText(doneTitleText, Loc::TOr("quests.done.daily", "JOURNÉE ACCOMPLIE"));
  } else {
    SetText(titleText, Loc::TOr("quests.weekly", "HEBDOMADAIRES"));
    SetText(doneTitleText, Loc::TOr("quests.done.weekly", "SEMAINE ACCOMPLIE"));
  }
  SetText(doneNextText, Loc::TOr("quests.done.next", "Nouvelles quêtes dans"));
}

// Five cards fill the width, beside the banner if that shows; more of them scroll.
void QuestSectionView::PlaceCards() {
  if (!trackRow || !cardRow) return;
  int count = trackRow->object().ChildCount();
  float spacing = trackRow->spacing, pad = trackRow->padding.left;
  float room = transform().Size().x - (IsActive(doneBanner) ? doneBanner->transform().Size().x + spacing : 0);
  // With room 1200, pad 10 and spacing 20, five cards get (1200 - 20 + 20) / 5 - 20 = 220 each.
  // Eight would get 130, so cardWidth (214) holds and the row outgrows the room; a single one is
  // capped at widestCard (420). The max with 1 avoids a division by zero in an empty row.
  float share = (room - 2 * pad + spacing) / static_cast<float>(std::max(count, 1)) - spacing;
  float width = std::max(cardWidth, std::min(share, widestCard));
  for (Object* row : {Part(cardRow).Get(), Part(trackRow).Get()})
    for (Object* slot : row->Children()) slot->GetOrAdd<engine::LayoutElement>().preferred.x = width;

  float step = width + spacing;
  SetActive(trackLine, count > 1);
  // The line begins at the middle of the first card and spans the steps to the last: 4 * 240 = 960
  // for five cards of 220 with spacing 20.
  SetPosition(trackLine, {pad + width / 2, PositionOf(trackLine).y});
  if (trackLine) SetSize(trackLine, {step * static_cast<float>(count - 1), trackLine->transform().Size().y});
  if (auto* track = trackRow->object().Parent()->Get<engine::LayoutElement>())
    track->preferred.x = 2 * pad - spacing + step * static_cast<float>(count);
}

void QuestSectionView::ShowTimeLeft(std::int64_t milliseconds) {
  std::string left = FormatDuration(milliseconds);
  SetText(timerText, Loc::TOr("quests.renew_in", "Nouvelles dans {0}", left));
  SetText(doneTimerText, left);
}

void QuestWindowView::ShowHeader(int claimable) {
  SetText(titleText, Loc::TOr("quests.title", "QUÊTES"));
  SetText(claimAllLabel, Loc::TOr("quests.claim_all", "TOUT RÉCUPÉRER"));
  SetText(claimAllCount, std::to_string(claimable));
  SetActive(claimAllButton, claimable > 0);
}

void QuestWindowView::ShowTooltip(QuestCardView& card) {
  if (!tooltip) return;
  const QuestInfo& quest = card.Quest();
  SetText(tooltipTitle, quest.Description);
  SetText(tooltipProgress,
          Loc::TOr("quests.tip.progress", "Progression : {0} / {1}", ShownProgress(quest), quest.Target));
  SetText(tooltipReward, Loc::TOr("quests.tip.remaining", "Encore {0} pour {1}",
                                  base::Format("<color=#36C2E0>{0}</color>", Remaining(quest)), AmountOf(quest)));
  ShowSprite(tooltipRewardIcon, QuestScreenSO::IconOf(card.Kind()));
  tooltip->SetActive(true);
  tooltip->MoveLast();
  PlaceTooltip(card.transform());
}

// Prefers the right of the card and goes left if the parent's right edge is too near. At scale 1,
// a card ending at 900 and a tooltip 300 wide need 900 + 14 + 300 = 1214, which fits a parent
// ending at 1280. The pivot moves to the side facing the card, so the tooltip grows away from it.
void QuestWindowView::PlaceTooltip(const engine::Transform& card) {
  engine::Transform& place = tooltip->transform();
  Vec2 low = card.Corners()[0], high = card.Corners()[2];
  float scale = place.Scale().x, gap = 14 * scale;
  bool fitsRight = tooltip->Parent()->transform().Corners()[2].x > high.x + gap + place.Size().x * scale;
  place.SetPivot({fitsRight ? 0.0f : 1.0f, 0.5f});
  place.SetPosition({fitsRight ? high.x + gap : low.x - gap, (low.y + high.y) / 2, place.Position().z});
}

}  // namespace features
