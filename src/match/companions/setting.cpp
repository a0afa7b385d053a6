/*
 * Answers questions about the running match for mascots and boats, and spawns and places their
 * figures. SpawnFor loads a template, spawns it under the anchor and hands it to PlaceFor, which
 * sets the offset and scale of that side. Ids go out through SendOnEmoteChannel, and IndexBehind
 * reads the number that follows a prefix in an id.
 */
#include "match/companions/setting.h"

#include "base/text.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match::companions {

bool IsMatchWithoutCompanions() { return !GameManager::Instance().Kind().hasCompanions; }
bool IsTowerDefense() { return GameManager::Instance().Kind().isTowerDefence; }

bool IsWatching() { return GameManager::Instance().IsLiveSpectator(); }
// For a spectator LocalPlayerId is the player being watched; in a match of one's own this is false
// for any id.
bool IsWatchedPlayer(Name playerId) { return IsWatching() && playerId == GameManager::Instance().LocalPlayerId(); }

const content::MapData* MapOf(engine::World& world) {
  const MapManager* map = world.Find<MapManager>();
  return map ? map->CurrentMap() : nullptr;
}

void MoveOnMap(Object* object, Vec2 place) {
  if (object) object->transform().SetLocalPosition({place, object->transform().LocalPosition().z});
}

std::string PlaceText(const Object* object) {
  if (!object) return {};
  Vec3 place = object->transform().LocalPosition();
  return base::Format("({0:F2}, {1:F2}, {2:F2})", place.x, place.y, place.z);
}

Object* SpawnFor(bool isLocal, const content::ScenicItem* item, Object* anchor) {
  Ref<engine::Template> source = item && anchor ? content::Load(item->prefab) : nullptr;
  Object* figure = source ? engine::Spawn(source, anchor) : nullptr;
  // A figure implies an item, as source stays null without one, so it can be dereferenced here.
  if (figure) PlaceFor(isLocal, *item, *figure);
  return figure;
}

void PlaceFor(bool isLocal, const content::ScenicItem& item, Object& figure) {
  figure.transform().SetLocalPosition(isLocal ? item.localOffset : item.opponentOffset);
  figure.transform().SetLocalScale(isLocal ? item.localScale : item.opponentScale);
}

// For a while the channel still leads to the last opponent, also out of a match against the computer.
void SendOnEmoteChannel(const std::string& id, Name targetPlayerId) {
  if (!GameManager::Instance().IsOnServer()) return;
  net::NetworkManager::Instance().match.SendEmote(id,
                                                  targetPlayerId ? net::Text(targetPlayerId.String()) : net::Text());
}

std::optional<int> IndexBehind(std::string_view prefix, std::string_view id) {
  if (!id.starts_with(prefix)) return std::nullopt;
  std::optional<int> index = base::ParseNumber<int>(id.substr(prefix.size()));
  // An empty optional compares less than 0, so text that is no number drops out here too: with the
  // prefix "a_", "a_3" gives 3, while "a_x" and "a_-1" give none.
  return index >= 0 ? index : std::nullopt;
}

}  // namespace match::companions
