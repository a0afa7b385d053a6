/*
 * Shows the chest with its locks, reward and claim button, and plays the seal's fall after a
 * lesson. Campaign changes lead to RefreshCoffer, which sets pictures, texts and the chest's
 * target scale; Animate then eases towards that scale each frame. For a lesson just seen, Stamp
 * must run before Build, and its lock stays closed until the animation ends.
 */
#include "features/lessons/hall/hall_chest.h"

#include <algorithm>

#include "base/maths.h"
#include "base/text.h"
#include "engine/objects/clock.h"
#include "features/lessons/model/arena_lesson.h"
#include "features/parts.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "ui/identity/reward_screen.h"
#include "ui/loc/loc.h"

namespace features {

using Catalog = ArenaLessonCatalog;
using ui::Loc;

void HallChest::Build(Component& owner) {
  // Copies follow the catalog's order, and ShowLocks relies on it to match lock i with lesson i.
  for (std::size_t i = 0; _view.lockTemplate && _view.locksRoot && i < Catalog::All().size(); ++i)
    _locks.push_back(*ShowCopy(_view.lockTemplate, _view.locksRoot));
  WhenClicked(_view.claimButton, owner, [this] { Claim(); });
  // Connected before the request, so that its answer cannot come unheard; the refresh below fills
  // the coffer until then.
  owner.WhileAlive(_campaign.changed, [this] { RefreshCoffer(); });
  _campaign.Request(owner, std::string(Catalog::CampaignId));
  RefreshCoffer();
}

void HallChest::Stamp(std::string lessonId, Ref<Object> seal) {
  _stampId = std::move(lessonId);
  _stampSeal = seal;
  _stampT = 0;
}

void HallChest::RefreshCoffer() {
  ShowLocks();
  ShowPrize();
  ShowClaim();
}

void HallChest::ShowLocks() {
  for (std::size_t i = 0; i < _locks.size(); ++i) {
    const ArenaLessonDef& lesson = Catalog::All()[i];
    SetSprite(_locks[i],
              lesson.Completed() && lesson.Id != _stampId ? _config->lockOpenSprite : _config->lockClosedSprite);
  }
  SetText(_view.cofferLine, Loc::TOr("lesson.panel.locks", "{0} cadenas ouverts sur {1}", Catalog::CompletedCount(),
                                     Catalog::All().size()));
}

void HallChest::ShowPrize() {
  std::span<const CampaignTier> tiers = _campaign.Tiers();
  // The tier with the most stars is the one on show. Without tiers top is null, and the texts fall
  // back to asking for the lessons to be watched.
  const CampaignTier* top = tiers.empty() ? nullptr : &*std::ranges::max_element(tiers, {}, &CampaignTier::stars);
  const ui::ChestArt* art = top && !top->chests.empty() ? ChestArtOf(*top) : nullptr;
  bool isClaimed = top && _campaign.IsMilestoneClaimed(top->stars);
  // The opened or closed picture needs the tier's own art; otherwise the config's chest serves for
  // both states. If that is missing too, the picture stays as it was.
  if (Ref<Sprite> picture = art && art->sprite ? isClaimed ? art->Opened() : art->Closed() : _config->chestSprite)
    SetSprite(_view.chest, picture);
  SetText(_view.cofferPrize,
          isClaimed ? Loc::TOr("champtraining.claimed", "RÉCUPÉRÉ") : Loc::TOr("lesson.panel.prize", "À gagner"));
  SetText(_view.cofferReward,
          top ? RewardLabel(*top)
              : Loc::TOr("lesson.panel.reward_soon", "Regarde les {0} leçons pour l'ouvrir", Catalog::All().size()));
}

// Joins the parts above zero: a chest, 200 gold and no XP give the chest's label, then " + 200
// or". With none the label is empty.
std::string HallChest::RewardLabel(const CampaignTier& milestone) {
  std::vector<std::string> parts;
  if (milestone.chestCount > 0) parts.push_back(ChestLabel(milestone));
  if (milestone.gold > 0) parts.push_back(Loc::TOr("ktk.reward_gold", "{0} or", milestone.gold));
  if (milestone.xp > 0) parts.push_back(Loc::TOr("ktk.reward_xp", "{0} XP", milestone.xp));
  return base::Join(parts, " + ");
}

void HallChest::ShowClaim() {
  bool isClaimable = _campaign.FirstPendingMilestone().has_value();
  SetActive(_view.claimButton, isClaimable);
  SetInteractable(_view.claimButton, !_campaign.IsClaiming());
  SetActive(_view.claimGlow, isClaimable && _view.glowWhenClaimable);
  _chestScale = isClaimable ? _view.claimableChestScale : 1;
}

void HallChest::Claim() {
  // One milestone for each press, the first that is pending; with none, nothing is sent.
  if (std::optional<int> stars = _campaign.FirstPendingMilestone()) _campaign.ClaimMilestone(*stars);
}

void HallChest::Animate() {
  auto delta = static_cast<float>(engine::Time().realDelta), now = static_cast<float>(engine::Time().realTime);
  if (!_stampId.empty()) AnimateStamp(delta);
  if (_view.chest) {
    engine::Transform& chest = _view.chest->transform();
    chest.SetLocalScale(base::Lerp(chest.LocalScale().x, _chestScale, delta * 4));
    chest.SetAnchoredPosition({chest.AnchoredPosition().x, _view.chestRestY + 3 * std::sin(now * 1.2f)});
  }
  if (!IsActive(_view.claimGlow)) return;
  SetAngle(_view.claimGlow, now * -18);
  // Pulses between 0.25 and 0.85.
  SetAlpha(_view.claimGlow, 0.55f + 0.3f * std::sin(now * 2.4f));
}

void HallChest::AnimateStamp(float delta) {
  constexpr float appears = 0.5f, falls = 0.35f, unlocks = 1.2f;
  _stampT += delta;
  float left = 1 - base::Clamp01((_stampT - appears) / falls);
  SetActive(_stampSeal, _stampT > appears);
  SetScale(_stampSeal, base::Lerp(2.4f, 1.0f, 1 - left * left));
  if (_stampT <= unlocks) return;
  // Cleared before the refresh, or ShowLocks would still hold this lock closed. It also ends the
  // animation.
  _stampId.clear();
  RefreshCoffer();
  // A jolt of 12 percent, set after the refresh because that chooses _chestScale; Animate eases it
  // away.
  SetScale(_view.chest, _chestScale * 1.12f);
}

}  // namespace features
