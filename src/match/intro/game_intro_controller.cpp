/*
 * Runs the opening as one sequence, started from Started. After one frame Play leaves if the kind
 * of game has no ceremony, and otherwise takes either the full opening or the immediate one. The
 * full one hides board, controls and HUD, lets the zoom and the names overlap the staging of the
 * sides, and waits for the handshake before the HUD fades in. Both paths go through EndStaging and
 * HandOver, though in opposite order, so what is switched off at the start must be given back by
 * then.
 */
#include "match/intro/game_intro_controller.h"

#include "base/maths.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/intro_bench.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/companions/setting.h"
#include "match/hud/game_hud.h"
#include "match/input/player_input_controller.h"
#include "match/intro/intro_sides.h"
#include "match/intro/start_handshake.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/versus/intro_versus.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using companions::IsTowerDefense, engine::MayMiss, engine::Seconds, ui::SoundManager, ui::Sounds;

// A replay begins to play its turns at once.
bool ShouldSkipIntro() {
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState() || IntroBench::IsSkipped) return true;
  // Turn 0 counts as not yet begun, so the full opening can play there; from turn 1 on it is
  // skipped.
  bool joinsLate = game.CurrentState()->TurnNumber > 0;
  return joinsLate || game.IsResumedGame || game.IsReplay;
}

}  // namespace

// Names fields inherited from the bases beside the class's own. A field added to IntroStage or
// SlidingNames must be entered here too if it is to be described.
FIELDS_OF(GameIntroController, (mainCamera, MayMiss), (cameraController, MayMiss), (cameraAdapter, MayMiss),
          (gameHUDCanvasGroup, MayMiss), (playerInputController, MayMiss), (turnAnnouncement, MayMiss),
          (boardRenderer, MayMiss), (boatManager, MayMiss), (ridozManager, MayMiss), (localBoatAnchor, MayMiss),
          (opponentBoatAnchor, MayMiss), (localRidozAnchor, MayMiss), (opponentRidozAnchor, MayMiss), zoomInRatio,
          zoomDuration, nameStartDelay, nameBetweenDelay, localBoatOffsetFromNames, localRidozDelayFromOpponentJump,
          ridozBetweenDelay, minDelayBeforeHud, hudFadeInDuration, affichageNameBlue, affichageNameRed,
          namePlayerBlueCanvasGroup, namePlayerRedCanvasGroup, namePlayerBlueText, namePlayerRedText, nameTotalDuration,
          nameSlideInDuration, nameSlideOffset, nameAlphaZeroEnd, nameAlphaFadeInEnd, nameAlphaHoldEnd,
          nameAlphaFadeOutEnd, boatArrivalDuration, boatFadeInDuration, boatArriveAnimationDelay, localBoatStartOffset,
          opponentBoatStartOffset, kingJumpDuration, kingJumpHeight, kingShadowDrop, kingSortingLerpDelay,
          localKingJumpAnim, opponentKingJumpAnim, localSpawnFXPrefab, opponentSpawnFXPrefab, pawnSpawnDelayAfterJump,
          pawnSpawnStagger, fadeInDelay, pawnFadeInDuration, sortingLerpDelay, pawnSpawnSortingLerpDuration,
          ridozEmoteDelay)

void GameIntroController::Started() {
  // Comes before Play is started, which uses the references without looking for them again.
  FindParts();
  IntroBench::ApplyToScene();
  _playing = Start(Play());
}

void GameIntroController::FindParts() {
  // Fills only what is still empty. Inactive objects are searched too, or a part that is switched
  // off at the start would be missed.
  auto find = [this]<class Part>(Ref<Part>& part) {
    if (!part) part = world().Find<Part>(engine::Inactive::Include);
  };
  if (!mainCamera) mainCamera = engine::Camera::Main(world());
  find(cameraController);
  find(cameraAdapter);
  find(playerInputController);
  find(turnAnnouncement);
  find(boardRenderer);
  find(boatManager);
  find(ridozManager);
  // Needs the boat manager, so it stands after the search for it.
  if (boatManager && !localBoatAnchor) localBoatAnchor = boatManager->localBoatAnchor;
  if (boatManager && !opponentBoatAnchor) opponentBoatAnchor = boatManager->opponentBoatAnchor;
  if (engine::Canvas* hud = gameHUDCanvasGroup ? nullptr : engine::CanvasOf(world().Find<GameHUD>()))
    gameHUDCanvasGroup = engine::GroupOf(hud->Root().object());
}

Sequence GameIntroController::Play() {
  co_await engine::NextFrame();
  if (!GameManager::Instance().Kind().hasCeremony) co_return;
  co_await (ShouldSkipIntro() ? ShowAtOnce() : PlayInFull());
}

Sequence GameIntroController::PlayInFull() {
  Hide();
  // Started without waiting, as the names are below, so both run beside the staging. With the
  // default times the names begin after 1 s and the staging after 1 + 3.67 = 4.67 s, when the zoom
  // of 2 s is long over.
  Start(ZoomOut());
  co_await Seconds(nameStartDelay);
  Start(PresentPlayers());
  co_await Seconds(localBoatOffsetFromNames);
  co_await StageSides();
  EndStaging();

  // Counted from the end of the staging, so the handshake uses up part of the delay. With the
  // default 3 s, a handshake of 1 s leaves 2 s to wait, and one of 5 s leaves none.
  double hudAt = engine::Time().time + minDelayBeforeHud;
  co_await intro::HandshakeAfterOpening();
  co_await engine::Until([hudAt] { return engine::Time().time >= hudAt; });
  co_await engine::Tween(hudFadeInDuration, [this](float t) { engine::SetAlpha(gameHUDCanvasGroup, t); });
  HandOver();
}

Sequence GameIntroController::ShowAtOnce() {
  ShowBoard(true);
  for (bool isLocal : {true, false}) {
    // The opponent's mascot and boat have no part in tower defence, here as in StageSides.
    if (!isLocal && IsTowerDefense()) continue;
    engine::SetActive(RidozZone(isLocal), true);
    engine::SetActive(BoatAnchor(isLocal), true);
  }
  engine::SetAlpha(gameHUDCanvasGroup, 1);
  // Control is given before the handshake here, so the player need not wait for it. IsPlaying
  // stays true until the handshake is over.
  HandOver();
  EndStaging();
  co_await intro::HandshakeWithoutOpening();
}

// --- the acts ---------------------------------------------------------------------------------------------------

void GameIntroController::Hide() {
  // What is put away here comes back piece by piece: boats and mascots through the staging, the
  // board at the end of StageSides, the HUD and the controls after the handshake.
  SetControls(false);
  ShowBoard(false);
  for (bool isLocal : {true, false}) {
    engine::SetActive(RidozZone(isLocal), false);
    engine::SetActive(BoatAnchor(isLocal), false);
  }
  engine::SetAlpha(gameHUDCanvasGroup, 0);
  HideNames();
}

Sequence GameIntroController::ZoomOut() {
  SoundManager::Sfx(&Sounds::introCameraZoom);
  if (!mainCamera) co_return;
  if (cameraController) {  // the view that it will go on with
    // Switched off so that it does not drive the camera while the zoom does; HandOver switches it
    // on again.
    cameraController->SetEnabled(false);
    cameraController->RecomputeBounds();
    companions::MoveOnMap(&mainCamera->object(), cameraController->Target().center);
  }
  float target = cameraAdapter ? cameraAdapter->TargetOrthoSize() : mainCamera->size;
  // Begins close and widens: with the default ratio of 0.5 and a target size of 10, the size goes
  // from 5 to 10. The camera is tested on each step because it may go away during the tween.
  co_await engine::Tween(zoomDuration, [this, target](float t) {
    if (mainCamera) mainCamera->size = base::Lerp(target * zoomInRatio, target, ui::Ease::OutQuad(t));
  });
}

Sequence GameIntroController::PresentPlayers() {
  if (!IsTowerDefense() && IntroVersus::IsAvailable()) {
    // Given the time that the two sliding names would take together, so either presentation lasts
    // about as long.
    co_await IntroVersus::Play(intro::VersusInfo(true), intro::VersusInfo(false), nameBetweenDelay + nameTotalDuration);
    co_return;
  }
  // Not awaited, so the second name follows after nameBetweenDelay even if the first is still
  // moving.
  Start(PlayNameAnimation(true, intro::NameOf(true)));
  if (IsTowerDefense()) co_return;
  co_await Seconds(nameBetweenDelay);
  co_await PlayNameAnimation(false, intro::NameOf(false));
}

Sequence GameIntroController::StageSides() {
  co_await _staging.PlaySingleBoatArrival(true);
  co_await _staging.PlayJumpAndSpawns(true, intro::PlayerIdOf(true));
  if (IsTowerDefense()) {
    _staging.RevealRidoz(true);
  } else {
    co_await _staging.PlaySingleBoatArrival(false);
    // Put on a timer beside the opponent's jump, because awaiting it would hold the jump back. The
    // delay counts from the start of that jump.
    Start(engine::After(localRidozDelayFromOpponentJump, [this] { _staging.RevealRidoz(true); }));
    co_await _staging.PlayJumpAndSpawns(false, intro::PlayerIdOf(false));
  }
  // The staging returns early where it finds no king or pawns; this call is what makes those
  // visible after all.
  ShowBoard(true);  // the orbs, and whoever was missed
  SoundManager::Sfx(&Sounds::introOrbsAppear);
  if (IsTowerDefense()) co_return;
  co_await Seconds(ridozBetweenDelay);
  _staging.RevealRidoz(false);
}

void GameIntroController::EndStaging() const {
  // In both openings the board has been shown by now, so the first wave comes after that step.
  if (IsTowerDefense()) GameManager::Instance().towerDefense().SpawnInitialTDWave();
  if (ridozManager) ridozManager->SetIntroComplete();
}

void GameIntroController::HandOver() const {
  // A match that is joined late still gets its announcement; only the bench's skip leaves it out.
  if (turnAnnouncement && !IntroBench::IsSkipped) turnAnnouncement->ShowPreparation();
  if (boardRenderer) boardRenderer->animations().PlaySpecialAnimations();
  SetControls(true);
  if (cameraController) cameraController->SetEnabled(true);
}

void GameIntroController::ShowBoard(bool isShown) const {
  if (!boardRenderer) return;
  boardRenderer->pawns().SetAllVisible(isShown);
  boardRenderer->orbs().SetEnergyVisible(isShown);
}

void GameIntroController::SetControls(bool areOn) const {
  if (playerInputController) playerInputController->SetEnabled(areOn);
  // The two go together, so that a HUD that is still transparent neither reacts nor catches the
  // pointer.
  if (gameHUDCanvasGroup) gameHUDCanvasGroup->isInteractable = gameHUDCanvasGroup->blocksPointer = areOn;
}

}  // namespace match
