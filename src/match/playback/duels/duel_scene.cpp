/*
 * Runs a single duel from start to end: the pawns face each other in the smoke, the cards clash,
 * the losers die, and a winner who holds the tile is put back in its middle. FaceOff, Clash and
 * Settle are waited for in that order, while deaths can run alongside the rest of the card. A duel
 * may have no card; a fixed setting and the deaths themselves then set the pace.
 */
#include "match/playback/duels/duel_scene.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/playback/cues/emotes.h"
#include "match/playback/cues/voices.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "match/playback/duels/duel_smokes.h"
#include "match/playback/effects/energy.h"
#include "match/playback/pawns/arrivals.h"
#include "match/playback/pawns/deaths.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using core::DuelEvent, engine::Seconds;

std::vector<Name> LosersOf(const DuelEvent& duel) {
  if (duel.BothDied) return {duel.Pawn1Id, duel.Pawn2Id};
  // Nobody loses when there is no winner, or only an empty name for one, and the pawns did not
  // both die.
  if (!duel.WinnerId.value_or(Name())) return {};
  return {duel.WinnerId == duel.Pawn1Id ? duel.Pawn2Id : duel.Pawn1Id};
}

struct Side {
  Name pawnId;
  int score;
};
// The viewer's first.
std::pair<Side, Side> SidesOf(const DuelEvent& duel, const Stage& stage) {
  std::pair sides{Side{duel.Pawn1Id, duel.Pawn1Score}, Side{duel.Pawn2Id, duel.Pawn2Score}};
  // A viewer who owns neither pawn gets the second one first, on blue.
  if (duel.Pawn1PlayerId != stage.match().ViewerId()) std::swap(sides.first, sides.second);
  return sides;
}

void PlaceAt(Object* pawn, Vec3 place) {
  if (pawn) pawn->transform().SetPosition(place);
}

}  // namespace

// Without a board nobody counts as a king, so a loser then dies while the cards are still up.
bool DuelScene::IsKing(Name pawnId) const { return _stage.board() && _stage.board()->pawns().IsPawnKing(pawnId); }

Sequence DuelScene::PlayDuelEvent(DuelEvent duel, Position tile, Card card) {
  co_await FaceOff(duel, tile);
  std::vector<Name> champions = LosersOf(duel), kings = champions;
  // In a draw between a king and a champion, the champion stays in the first list and dies at the
  // clash; the king stays in the second and dies after the cards.
  std::erase_if(champions, [this](Name loser) { return IsKing(loser); });
  std::erase_if(kings, [this](Name loser) { return !IsKing(loser); });

  if (card) PlayDuelSound(duel);
  co_await Clash(duel, card);
  // With a king among the losers the outcome is voiced later, just before the king's death.
  if (kings.empty()) _voices.VoiceOnDuelOutcome(duel);
  std::vector<engine::SequenceHandle> aftermath = StartDeaths(duel, champions, tile);
  aftermath.push_back(_stage.Start(_energy.PlayDuelEnergyOrb(duel, tile)));
  co_await Settle(card, std::move(aftermath));
  // Undoes the step aside that FaceOff made.
  if (duel.WinnerId) PlaceAt(_stage.PawnObject(*duel.WinnerId), _stage.PlaceOf(tile));
  if (kings.empty()) co_return;
  _voices.VoiceOnDuelOutcome(duel);
  for (Name king : kings) co_await Die(duel, king, tile);
}

// Unlike PlayDuelEvent, this makes and destroys the card itself, plays no duel sound and does not
// set kings apart. The pawns meet on the second pawn's tile, as the first one has walked over to
// it.
Sequence DuelScene::PlayTauntDuelAtEnemyTile(DuelEvent duel) {
  Position tile = duel.Pawn2Position;
  co_await FaceOff(duel, tile);
  Card card = MakeCard(tile);
  co_await Clash(duel, card);
  _voices.VoiceOnDuelOutcome(duel);
  co_await Settle(card, StartDeaths(duel, LosersOf(duel), tile));
  // A taunting pawn that wins is left standing aside, since its own sequence moves it on or home
  // from there.
  if (duel.WinnerId == duel.Pawn2Id) PlaceAt(_stage.PawnObject(duel.Pawn2Id), _stage.PlaceOf(tile));
  engine::Destroy(card);
  co_await _energy.CollectDuelEnergyOrb(duel, tile);
}

// Up to the moment that decides the duel.
Sequence DuelScene::Clash(DuelEvent duel, Card card) {
  BeginCard(duel, card);
  // BeginCard has to come first: the card's delay is read from the animation that it starts.
  co_await Seconds(card ? card->DisintegrationDelay() : _stage.settings.duelAnimationDuration);
}

// The rest of the card; without one, what the outcome has set going.
Sequence DuelScene::Settle(Card card, std::vector<engine::SequenceHandle> aftermath) {
  if (!card) {
    co_await WaitForAll(std::move(aftermath));
    co_return;
  }
  // Clash has already used up the delay: with 4 set, an animation of 5 and a delay of 3, 2 seconds
  // remain. The aftermath is not waited for on this path, so a long death may outlast it.
  float whole = std::max(_stage.settings.duelCardDuration, card->CurrentAnimationDuration());
  if (float rest = whole - card->DisintegrationDelay(); rest > 0) co_await Seconds(rest);
  // Tested again, as the card may have been destroyed during the wait.
  if (card) card->HideScores();
}

std::vector<engine::SequenceHandle> DuelScene::StartDeaths(const DuelEvent& duel, const std::vector<Name>& losers,
                                                           Position tile) {
  std::vector<engine::SequenceHandle> deaths;
  // All are started before any is waited for, so in a draw both pawns fall together.
  for (Name loser : losers) deaths.push_back(_stage.Start(Die(duel, loser, tile)));
  return deaths;
}

// Side by side on the tile, until the smoke lifts.
Sequence DuelScene::FaceOff(DuelEvent duel, Position tile) {
  constexpr float untilSmokeLifts = 0.3f;
  for (Name loser : LosersOf(duel)) _stage.turn.duelLosers.Add(loser);
  base::LogInfo(base::Format("Duel at {0}: {1} vs {2} (scores: {3} vs {4})", tile.ToString(), duel.Pawn1Id,
                             duel.Pawn2Id, duel.Pawn1Score, duel.Pawn2Score));
  auto [blue, red] = SidesOf(duel, _stage);
  // This comes before the placing below, which does nothing for a pawn without an object.
  for (Name duellist : {blue.pawnId, red.pawnId}) SpawnHiddenPawn(_stage, duellist, tile);
  Vec3 aside{_stage.settings.pawnOffsetAmount, _stage.settings.pawnOffsetAmount / 2};
  // With an amount of 0.4 blue stands 0.4 to the left of the middle and 0.2 below it, red as far
  // to the right and above.
  PlaceAt(_stage.PawnObject(blue.pawnId), _stage.PlaceOf(tile) - aside);
  PlaceAt(_stage.PawnObject(red.pawnId), _stage.PlaceOf(tile) + aside);
  co_await Seconds(untilSmokeLifts);
  _smokes.LiftSmokeAt(tile);
}

// Takes copies, because it runs on after StartDeaths, which has only references, has returned.
Sequence DuelScene::Die(DuelEvent duel, Name loserId, Position tile) {
  if (BoardRenderer* board = _stage.board()) {
    board->animations().PlayPawnStateAnimation(loserId, PawnStateAnim::Hit);
    if (!duel.BothDied && duel.WinnerId) board->animations().PlayKillVictory(*duel.WinnerId);
  }
  if (_stage.PawnObject(loserId)) co_await _deaths.PlayDuelPawnDeath(loserId, tile);
}

// --- the cards --------------------------------------------------------------------------------------------------

DuelScene::Card DuelScene::MakeCard(Position tile) {
  // More than the 200 of the smokes, so a card covers the smoke on its own tile.
  constexpr int overEffects = 500;
  Object* made = _stage.ReplayInstantiate(_stage.settings.duelAnimationController, _stage.PlaceOf(tile));
  auto* card = made ? made->Get<DuelAnimationController>() : nullptr;
  if (!card) return {};
  _stage.TrackForCleanup(*made);
  card->SetSortingOrder(_stage.OrderAt(tile) + overEffects);
  return card;
}

void DuelScene::BeginCard(const DuelEvent& duel, Card card) {
  if (!card) return;
  _emotes.AutoEmoteOnDuelStart();
  auto duellist = [this](Side side) {
    const Pawn* pawn = _stage.FindPawn(side.pawnId);
    // Without a pawn or its champion the picture stays empty, and the cut-in looks for one by
    // name.
    const content::PawnSO* champion = pawn ? GetPawnSO(*pawn) : nullptr;
    return Duellist{std::string(ExtractBasePawnName(side.pawnId)),
                    champion ? content::Load(champion->GetCardSprite(pawn->SkinId)) : nullptr, side.score};
  };
  auto [blue, red] = SidesOf(duel, _stage);
  card->PlayDuel(duellist(blue), duellist(red));
}

void DuelScene::PlayDuelSound(const DuelEvent& duel) const {
  const content::GameSoundDatabase& all = content::Get().sounds;
  auto play = [](const content::SoundEntry& entry, float delay) {
    ui::SoundManager::Instance().PlaySoundDelayed(entry.clip, delay, entry.volume, entry.isVoice);
  };
  play(all.duelClash, all.duelClashDelay);
  // Two deaths go before a winner; a duel with neither has only the sound of the clash.
  if (duel.BothDied) play(all.duelDraw, all.duelDrawDelay);
  else if (duel.WinnerId) play(all.duelWin, all.duelWinDelay);
}

}  // namespace match::playback
