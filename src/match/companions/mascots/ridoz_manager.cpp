/*
 * Runs the mascots of a match by handing the work to the cast, the emotes, the relay and the
 * wheel. StartUp spawns the mascots, reads the equipped emotes and then subscribes to match
 * events, so the handlers come after the first spawn. From then on Frame moves the wheel and turns
 * presses into a choice on the wheel, a view of another board or a wheel opened on a mascot. Until
 * SetIntroComplete is called, the pointer brings up no button, hover or special on the local
 * mascot.
 */
#include "match/companions/mascots/ridoz_manager.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "content/device/device_platform.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/pointer/input_helper.h"

namespace match {

using companions::MapOf, ui::InputHelper;

FIELDS_OF(RidozManager, ridozEmotePanel, localRidozAnchor, opponentRidozAnchor, (environmentZones, engine::MayMiss),
          emoteDuration, emoteCooldown)

Sequence RidozManager::StartUp() {
  _mainCamera = engine::Camera::Main(world());
  if (content::Get().ridoz.allReraze.empty())
    co_return base::LogWarning("RidozManager: RidozDatabase or EmoteDatabase not assigned");
  co_await engine::NextFrame();
  _cast.zones.ResolveActiveAnchors(MapOf(world()));
  // The early exits, here and above, come before Listen, so such a match reacts to no emotes and
  // no map changes.
  if (companions::IsMatchWithoutCompanions()) {
    for (bool isLocal : {true, false}) engine::SetActive(_cast.zones.Zone(isLocal), false);
    co_return;
  }
  if (companions::IsTowerDefense()) engine::SetActive(_cast.zones.Zone(false), false);
  SpawnOnMap();
  EnsureTDMultiRerazeInitialized();
  _wheel.BuildEquippedEmotes();
  Listen();
}

void RidozManager::Listen() {
  WhileAlive(net::NetworkManager::Instance().match.OnOpponentEmote,
             [this](const net::Text& id, const std::string& sender) {
               if (!id || !GameManager::Instance().IsOnServer()) return;  // the last opponent may still be waving
               // The relay looks first; what it does not take as a mascot's animation is treated
               // as an emote.
               if (!_relay.TryHandleRidozAnimation(*id, sender)) _emotes.Receive(*id, sender);
             });
  GameManager& game = GameManager::Instance();
  WhileAlive(game.OnTurnResolved, [this] { _cast.versus.FadeEliminated(); });
  // At start-up the versus state may not hold opponents yet. Asking again is harmless, as nothing
  // more is spawned once mascots exist.
  WhileAlive(game.OnVersusShown, [this] { EnsureTDMultiRerazeInitialized(); });
  WhileAlive(game.OnLocalCompanionsKnown, [this, &game](MatchSession::CompanionsThere& there) {
    there.mascots = true;
    if (!game.LocalRidozId.empty()) SwapLocalRidoz(game.LocalRidozId);
  });
  if (MapManager* ground = world().Find<MapManager>())
    WhileAlive(ground->OnMapLoaded, [this](const content::MapData& map) {
      _cast.MoveTo(map);
      if (companions::IsTowerDefense()) engine::SetActive(_cast.zones.Zone(false), false);
    });
}

void RidozManager::SpawnOnMap() {
  _cast.zones.PositionRidozZones(MapOf(world()));
  _cast.SpawnReraze();
}

Object* RidozManager::ActiveZone(bool isLocal) {
  // A zone can be asked for while StartUp still waits for its first frame, so the anchors are
  // resolved here on demand.
  if (!_cast.zones.IsResolved()) _cast.zones.ResolveAnchorsOnly(MapOf(world()));
  return _cast.zones.Zone(isLocal);
}

void RidozManager::PlayRidozAppear(bool isLocal) {
  if (const Mascot* mascot = _cast.Of(isLocal); mascot && mascot->animator()) mascot->animator()->PlayAppear();
}

// --- each frame -------------------------------------------------------------------------------------------------

void RidozManager::Frame() {
  Mascot* own = _cast.Of(true);
  if (!own || !_mainCamera) return;
  _wheel.Follow();
  if (companions::IsWatching()) _emotes.PumpSpectatorEmotes();
  else FollowPointer(*own);
}

void RidozManager::FollowPointer(Mascot& own) {
  Vec2 pixel = InputHelper::PointerPosition(), point = _mainCamera->ScreenToWorld(pixel);
  // Measured on the screen, so the reach stays the same however the camera zooms. A pointer 300
  // pixels across and 300 up from the mascot is about 424 away, beyond ButtonReach; at 300 and 200
  // it is about 361 away and within it.
  float distance = (_mainCamera->WorldToScreen(own.transform().Position().Flat()) - pixel).Length();
  own.ShowButton(distance < ButtonReach && !_introActive);
  const auto* box = own.object().Get<engine::BoxCollider>();
  _relay.UpdateLocalHover(!_introActive && !content::DevicePlatform::IsMobile() && box && box->Contains(point));

  if (!InputHelper::PrimaryPressed()) return;
  // An open wheel takes the press before anything below it, so a choice there does not also reach
  // a mascot or a board button.
  if (_wheel.IsOpen()) _wheel.HandleClick();
  else if (!InputHelper::IsPointerOverUI()) RoutePress(point);
}

void RidozManager::RoutePress(Vec2 point) {
  std::vector<engine::BoxCollider*> hit;
  engine::FindColliders(world(), point, hit);
  for (const engine::BoxCollider* box : hit) {
    if (const auto* button = box->object().Get<ViewBoardButton>(); button && button->TargetPlayerId) {
      GameManager::Instance().versus().ViewBoard(button->TargetPlayerId);
      return;
    }
    const auto* mascot = box->object().Get<RidozIdentifier>();
    // Another player's mascot needs a PlayerId to be a target; without one the search goes on to
    // the next collider hit.
    if (!mascot || (!mascot->IsLocal && !mascot->PlayerId)) continue;
    if (mascot->IsLocal && !_introActive) _relay.TryPlayLocalSpecial();
    return _wheel.OpenOn(box->object(), mascot->PlayerId);
  }
}

}  // namespace match
