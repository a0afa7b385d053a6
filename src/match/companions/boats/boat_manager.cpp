/*
 * Creates the boats of a match, keeps them in step with the map and passes reactions from the
 * network on to them. Started places the anchors, spawns a boat at each and only then subscribes
 * to events. The position in _opponents is the index by which other code asks for an opponent's
 * boat, and OpponentIndexOf derives the same index from the players' seats. The boat ids live in
 * GameManager, where SpawnBoats reads them and fills in missing ones.
 */
#include "match/companions/boats/boat_manager.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/model/multiboard_state.h"
#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {
namespace {

using base::Format, companions::MapOf, companions::PlaceText;

// The place among the other players, by their seats; the first for a stranger.
int OpponentIndexOf(Name playerId) {
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return 0;
  std::vector<const core::Player*> others;
  for (const core::Player& player : game.CurrentState()->Players)
    if (player.Id != game.LocalPlayerId()) others.push_back(&player);
  // Sorts pointers, so the state keeps its own order. With the local player in slot 1 and others
  // in slots 0, 2 and 3, the one in slot 2 gets index 1.
  std::ranges::stable_sort(others, {}, &core::Player::SlotIndex);
  auto found = std::ranges::find(others, playerId, &core::Player::Id);
  return found == others.end() ? 0 : static_cast<int>(found - others.begin());
}

}  // namespace

void BoatManager::Started() {
  if (content::Get().boats.allBoats.empty()) return base::LogWarning("BoatManager: BoatDatabase not assigned");
  // Returns before Listen, so a match without companions has no handlers that could spawn a boat
  // later.
  if (companions::IsMatchWithoutCompanions()) return object().SetActive(false);
  PositionAnchors();
  SpawnBoats();
  if (companions::IsTowerDefense())
    for (const Opponent& opponent : _opponents) engine::SetActive(opponent.anchor, false);
  // Comes last, so that no event can swap a boat before SpawnBoats has made the first ones.
  Listen();
}

void BoatManager::Listen() {
  GameManager& game = GameManager::Instance();
  WhileAlive(game.OnBoardViewed, [this, &game](Name playerId) {
    const core::TDPlayerState* owner = game.MultiboardState ? game.MultiboardState->GetPlayerState(playerId) : nullptr;
    // A spectator sees the boat of the player whose board is viewed. In any other case, also when
    // that player is not found, the own boat comes back.
    SwapLocalBoat(owner && game.IsSpectating() ? owner->BoatId : game.LocalBoatId);
  });
  WhileAlive(game.OnLocalCompanionsKnown, [this, &game](MatchSession::CompanionsThere& there) {
    // Set through the reference for whoever raised the event, even if the id is empty and no boat
    // is swapped.
    there.boats = true;
    if (!game.LocalBoatId.empty()) SwapLocalBoat(game.LocalBoatId);
  });
  if (MapManager* ground = world().Find<MapManager>())
    WhileAlive(ground->OnMapLoaded, [this](const content::MapData&) { OnMapSwapped(); });
  WhileAlive(net::NetworkManager::Instance().match.OnOpponentEmote,
             [this](const net::Text& id, const std::string& sender) { OnOpponentEmote(net::OrEmpty(id), sender); });
}

// --- where they lie ---------------------------------------------------------------------------------------------

int BoatManager::LocalSortingOrder() const {
  const content::MapData* map = MapOf(world());
  // The map's orders count only if it asks for them; otherwise, and without a map, the fields of
  // this component apply.
  return map && map->overrideBoatSortingOrder ? map->localBoatSortingOrder : localSortingOrder;
}

int BoatManager::OpponentSortingOrder() const {
  const content::MapData* map = MapOf(world());
  return map && map->overrideBoatSortingOrder ? map->opponentBoatSortingOrder : opponentSortingOrder;
}

void BoatManager::PositionAnchors() const {
  const content::MapData* map = MapOf(world());
  if (!map) return;
  companions::MoveOnMap(localBoatAnchor.Get(), map->localBoatPosition);
  // Only the first opponent's anchor is part of the scene; further ones get their place in
  // AddOpponentAnchor.
  companions::MoveOnMap(opponentBoatAnchor.Get(), map->GetOpponentBoatPosition(0));
  base::LogInfo(Format("[BoatManager] Anchors positioned from '{0}' — Local: {1}, Opponent[0]: {2}", map->displayName,
                       PlaceText(localBoatAnchor.Get()), PlaceText(opponentBoatAnchor.Get())));
}

void BoatManager::OnMapSwapped() {
  PositionAnchors();
  // The new map may bring its own orders. The boats are shifted, not spawned again, so the kings
  // in them stay.
  _local.ShiftSortingTo(LocalSortingOrder());
  for (Opponent& opponent : _opponents) opponent.boat.ShiftSortingTo(OpponentSortingOrder());
}

Object* BoatManager::GetOpponentAnchor(int index) const {
  return index >= 0 && index < OpponentBoatCount() ? _opponents[static_cast<std::size_t>(index)].anchor.Get() : nullptr;
}

Object* BoatManager::GetBoatAnchorForPlayer(Name playerId) {
  // No id means the local player here, whereas an unknown id leads to the first opponent.
  if (!playerId || playerId == GameManager::Instance().LocalPlayerId()) return localBoatAnchor.Get();
  Object* anchor = GetOpponentAnchor(OpponentIndexOf(playerId));
  return anchor ? anchor : opponentBoatAnchor.Get();
}

// --- which there are --------------------------------------------------------------------------------------------

void BoatManager::SpawnBoats() {
  GameManager& game = GameManager::Instance();
  // The default is written back to the game, so later readers of these ids see the boat that is
  // really shown.
  if (const content::BoatSO* first = content::Get().boats.Default())
    for (std::string* id : {&game.LocalBoatId, &game.OpponentBoatId})
      if (id->empty()) *id = first->boatId.String();
  base::LogInfo(Format("[BoatManager.SpawnBoats] SPAWNING — LocalBoatId='{0}', OpponentBoatId='{1}'", game.LocalBoatId,
                       game.OpponentBoatId));
  _local = Boat(game.LocalBoatId, localBoatAnchor.Get(), LocalSortingOrder(), true);
  int players = game.CurrentState() ? static_cast<int>(game.CurrentState()->Players.size()) : 0;
  // Four players give three opponent boats. Without a state, or with a single player, there is
  // still one. All of them use the same OpponentBoatId.
  for (int i = 0; i < std::max(1, players - 1); ++i) {
    Object* anchor = i == 0 ? opponentBoatAnchor.Get() : AddOpponentAnchor(i);
    _opponents.push_back({anchor, Boat(game.OpponentBoatId, anchor, OpponentSortingOrder(), false)});
  }
}

Object* BoatManager::AddOpponentAnchor(int index) const {
  if (!opponentBoatAnchor) return nullptr;
  // Made beside the first anchor, under the same parent, so the map's local positions mean the
  // same for both. The name counts from one: index 1 becomes OpponentBoatAnchor_2.
  Object& anchor = world().Create(Format("OpponentBoatAnchor_{0}", index + 1), opponentBoatAnchor->Parent());
  const content::MapData* map = MapOf(world());
  anchor.transform().SetLocalPosition(map ? Vec3(map->GetOpponentBoatPosition(index))
                                          : opponentBoatAnchor->transform().LocalPosition());
  base::LogInfo(Format("[BoatManager] Opponent boat [{0}] at {1}", index, PlaceText(&anchor)));
  return &anchor;
}

void BoatManager::SwapLocalBoat(Name boatId) {
  if (!localBoatAnchor) return;
  // Takes the king in the old boat with it, and none is seated in the new one here.
  _local.Destroy();
  _local = Boat(boatId, localBoatAnchor.Get(), LocalSortingOrder(), true);
  base::LogInfo(Format("[BoatManager] Swapped local boat to '{0}'", boatId));
}

void BoatManager::RespawnForTrailer() {
  _local.Destroy();
  // Emptying the list first matters, because SpawnBoats appends and the indices must start from 0
  // again. Listen is not called again, as its subscriptions outlast the boats.
  for (Opponent& opponent : std::exchange(_opponents, {})) {
    opponent.boat.Destroy();
    // The first opponent's anchor belongs to the scene and is used again; the others were created
    // here and would pile up.
    if (opponent.anchor != opponentBoatAnchor) engine::Destroy(opponent.anchor);
  }
  PositionAnchors();
  SpawnBoats();
}

// --- what they do -----------------------------------------------------------------------------------------------

const Boat& BoatManager::GetBoat(bool isLocal, int opponentIndex) const {
  // Stands in for an index out of range or a lost anchor. It is static because a reference is
  // returned, and having no object it ignores whatever callers ask of it.
  static const Boat none;
  if (isLocal) return _local;
  return GetOpponentAnchor(opponentIndex) ? _opponents[static_cast<std::size_t>(opponentIndex)].boat : none;
}

Object* BoatManager::SpawnKingInBoat(Ref<engine::Template> king, bool isLocal, int opponentIndex) const {
  return GetBoat(isLocal, opponentIndex).SeatKing(king);
}

void BoatManager::OnOpponentEmote(std::string_view emoteId, Name senderPlayerId) const {
  // Other emotes come through the same event; they match neither form, leave no index and are
  // dropped.
  std::optional<int> clickIndex = emoteId == Boat::BoatSpecialEmoteId
                                      ? Boat::Special
                                      : companions::IndexBehind(Boat::BoatClickEmotePrefix, emoteId);
  if (!clickIndex || !GameManager::Instance().IsOnServer()) return;
  // The watched player's boat is the local one, so the opponent index matters only for other
  // senders.
  GetBoat(companions::IsWatchedPlayer(senderPlayerId), OpponentIndexOf(senderPlayerId)).PlayRemoteReaction(*clickIndex);
}

}  // namespace match
