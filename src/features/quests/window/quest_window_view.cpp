#include "features/quests/window/quest_window_view.h"

#include "features/parts.h"
#include "features/quests/window/quest_screen.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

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

void QuestWindowView::PlaceTooltip(const engine::Transform& card) {
  engine::Transform& place = tooltip->transform();
  Vec2 low = card.Corners()[0], high = card.Corners()[2];
  float scale = place.Scale().x, gap = 14 * scale;
  bool fitsRight = tooltip->Parent()->transform().Corners()[2].x > high.x + gap + place.Size().x * scale;
  place.SetPivot({fitsRight ? 0.0f : 1.0f, 0.5f});
  place.SetPosition({fitsRight ? high.x + gap : low.x - gap, (low.y + high.y) / 2, place.Position().z});
}

}  // namespace features
