/*
 * Builds stands with a mascot, a name and a board button for the opponents listed in the versus
 * state, and dims those who are out. EnsureInitialized returns at once while _mascots holds any,
 * so it can be called from several events. The PlayerId that Spawn writes on the mascot links the
 * rest: FadeEliminated looks up the player's state by it, and Of finds the mascot by it.
 */
#include "match/companions/mascots/versus_mascots.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/model/multiboard_state.h"
#include "engine/assets/template.h"
#include "engine/graphics/box_collider.h"
#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

// The first opponent's emote is drawn at 110 and its texts at 105, the second's at 130 and 125, so
// a later stand's texts still lie over an earlier one's emote.
constexpr int firstOrder = 110, orderStep = 20, textsBelow = 5;  // the order is that of the emotes
constexpr float fadedAlpha = 0.4f;

const core::MultiboardGameState* VersusState() { return GameManager::Instance().MultiboardState.get(); }

// More opponents than places share the last one: with three places, opponent 3 gets place 2.
// Without a map, or without places for that count, all of them get the same fixed spot.
Vec2 PlaceOf(const content::MapData* map, std::size_t opponent, std::size_t count) {
  if (!map || map->GetTDMultiRidozPositions(static_cast<int>(count)).empty()) return {7, -6};
  const std::vector<Vec2>& places = map->GetTDMultiRidozPositions(static_cast<int>(count));
  return places[std::min(opponent, places.size() - 1)];
}

Vec3 ScaleOn(const content::MapData* map) {
  if (!map) return {3, 3, 1};
  Vec3 scale = map->tdMultiRidozScale;
  // A negative x scale mirrors the figure: {2, 2, 1} becomes {-2, 2, 1}.
  return {map->tdMultiRidozFlipX ? -scale.x : scale.x, scale.y, scale.z};
}

}  // namespace

void VersusMascots::EnsureInitialized(Object& fallbackParent) {
  if (!_mascots.empty() || !VersusState()) return;
  std::vector<core::TDPlayerState> opponents = VersusState()->Players;
  // The list is a copy, so taking the local player out leaves the match state whole. Place and
  // order then count opponents alone: four players give indexes 0 to 2 and orders 110, 130 and
  // 150.
  std::erase_if(opponents, [](const auto& one) { return one.PlayerId == GameManager::Instance().LocalPlayerId(); });
  if (opponents.empty()) return;
  const MapManager* ground = fallbackParent.world().Find<MapManager>();
  const content::MapData* map = ground ? ground->CurrentMap() : nullptr;
  for (std::size_t i = 0; i < opponents.size(); ++i)
    Spawn(opponents[i], ground ? ground->object() : fallbackParent, PlaceOf(map, i, opponents.size()), ScaleOn(map),
          firstOrder + orderStep * static_cast<int>(i));
  base::LogInfo(base::Format("[RidozManager] Spawned {0} TD Multi opponent ridoz", _mascots.size()));
}

void VersusMascots::Spawn(const core::TDPlayerState& player, Object& parent, Vec2 place, Vec3 scale, int order) {
  base::LogInfo(base::Format("[RidozManager.TDMultiOpponents] player='{0}' ridozId='{1}' boatId='{2}'", player.PlayerId,
                             player.RidozId, player.BoatId));
  const content::RidozSO* asset = content::Get().ridoz.GetById(player.RidozId);
  auto* stand = engine::Spawn<VersusMascotStand>("companions/versus_stand", parent);
  Mascot* mascot = stand ? Mascot::Spawn(asset, &stand->object(), false) : nullptr;
  // Without a mascot the stand goes too, or a name and a button would be left beside an empty
  // place.
  if (!mascot) return engine::Destroy(stand);

  stand->object().Rename("TDMultiRidoz_" + player.PlayerId.String());
  stand->transform().SetLocalPosition(place);
  engine::SetText(stand->nameLabel, player.DisplayName);
  ui::KeepTranslated(*stand, [stand] {
    engine::SetText(stand->buttonLabel, ui::Loc::TOr("code.ridozmanager.voir_le_board", "Voir le plateau"));
  });
  engine::SetOrder(stand->nameLabel, order - textsBelow);
  engine::SetOrder(stand->buttonLabel, order - textsBelow);
  if (stand->button) stand->button->TargetPlayerId = player.PlayerId;

  mascot->transform().SetLocalScale(scale);
  mascot->identifier().PlayerId = player.PlayerId;
  mascot->FitBoxCollider(*asset);
  // The mascot goes down by as much as its emote lies above it, which puts the emote at order
  // itself.
  mascot->SetSortingOrder(order - Mascot::EmoteOrderAbove);
  mascot->KeepEmoteReadable();
  _mascots.emplace_back(mascot);
}

void VersusMascots::FadeEliminated() const {
  if (!VersusState()) return;
  for (const Ref<Mascot>& mascot : _mascots) {
    const core::TDPlayerState* player = mascot ? VersusState()->GetPlayerState(mascot->identifier().PlayerId) : nullptr;
    if (!player || !player->IsEliminated) continue;
    // The mascot was spawned as a child of its stand, so going through the parent also reaches the
    // name and the button. A further pass over the same player sets the same values again.
    const Object& stand = *mascot->object().Parent();
    for (engine::Graphic* graphic : stand.AllInChildren<engine::Graphic>()) engine::SetAlpha(graphic, fadedAlpha);
    for (engine::BoxCollider* box : stand.AllInChildren<engine::BoxCollider>()) box->SetEnabled(false);
  }
}

Mascot* VersusMascots::Of(Name playerId) const {
  for (const Ref<Mascot>& mascot : _mascots)
    if (mascot && mascot->identifier().PlayerId == playerId) return mascot.Get();
  return nullptr;
}

}  // namespace match
