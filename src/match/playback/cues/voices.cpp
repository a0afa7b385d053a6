/*
 * Decides who speaks at the events of a turn, and for how long. VoicePrescan has to come first: it
 * forgets the lines of the last turn and notes who kills whom and which casts lead to a voiced
 * kill. The occasions then drop repeats, gather candidates with priorities, and let
 * RequestFirstVoice ask for a single line. Times measured between casts and deaths flow back into
 * the length allowed to later casts that kill.
 */
#include "match/playback/cues/voices.h"

#include <cfloat>

#include "content/catalogues.h"
#include "content/cosmetics/voice_slots.h"
#include "engine/objects/world.h"
#include "match/board/pawns/champion.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using enum VoicePriority;
using content::VoiceSlots, core::DuelEvent, core::SpellCastEvent;

constexpr std::string_view shadowMark = "_shadow_";
constexpr float unlimited = FLT_MAX;

// Game seconds from a spell's cast to the death that it caused, as last seen.
base::OrderedMap<float, Name>& MeasuredGaps() {
  // Static, so that a gap measured in one turn serves later ones, whichever Voices object asks.
  static base::OrderedMap<float, Name> gaps;
  return gaps;
}
// The floor keeps the division in CastKillGap finite when time stands still.
float ScaleOfTime() { return std::max(engine::TimeScale(), 0.01f); }

std::string SpellVoiceSlot(Name casterId, Name spellId) {
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(Name::Find(ExtractBasePawnName(casterId)));
  // KeyForCast gives an empty slot without a champion, so the spell's own key steps in.
  return champion ? VoiceSlots::KeyForCast(champion, spellId) : VoiceSlots::SpellKey(spellId);
}

template <class List, class Item>
bool AddOnce(List& list, const Item& item) {
  bool isNew = std::ranges::find(list, item) == list.end();
  if (isNew) list.push_back(item);
  return isNew;
}

}  // namespace

std::string_view ExtractBasePawnName(Name pawnId) {
  // Cuts off the mark and what follows: "x_shadow_2" becomes "x" before the champion's id is taken
  // from it.
  std::size_t shadow = pawnId.Text().find(shadowMark);
  return ChampionIdOf(shadow == std::string_view::npos ? pawnId : Name(pawnId.Text().substr(0, shadow)));
}

// --- before anything is shown -----------------------------------------------------------------------------------

void Voices::VoicePrescan(const TurnEvents& ordered) {
  _voicedCasts.clear();
  _voiceKillingCasts.clear();
  _voiceCastStart.clear();
  _voiceKillers.clear();
  _voicedDeaths.clear();
  _voicedRevivals.clear();
  _voicedEvolutions.clear();
  _voicedDuels.clear();
  // Must be complete before the casts are examined, as KillIsVoiced reads it. A second killing hit
  // on the same victim replaces the first.
  for (const core::DamageEvent& damage : EventsOf<core::DamageEvent>(ordered))
    if (damage.Killed && damage.SourcePawnId)
      _voiceKillers[damage.TargetPawnId] = {damage.SourcePawnId, damage.SourceSpellId};
  if (!VoicesAllowed()) return;
  // Delayed casts are left out, so their lines keep their full length even if the spell kills.
  for (const SpellCastEvent& cast : EventsOf<SpellCastEvent>(ordered))
    if (Cast key{cast.CasterId, cast.SpellId}; !cast.IsDelayed && KillIsVoiced(key)) _voiceKillingCasts.push_back(key);
}

// A kill counts only if one of its candidates really has a line; otherwise the cast has nothing to
// make room for.
bool Voices::KillIsVoiced(const Cast& cast) const {
  auto* speaker = _stage.world().Find<VoiceSpeaker>();
  for (const auto& [victimId, killing] : _voiceKillers)
    if (speaker && killing == cast)
      for (const VoiceCandidate& candidate : DeathCandidates(victimId, cast.casterId))
        if (speaker->Resolve(candidate.playerId, candidate.champion, candidate.slot)) return true;
  return false;
}

void Voices::ClearQueue() const {
  if (auto* speaker = _stage.world().Find<VoiceSpeaker>()) speaker->ClearQueue();
}

// --- who may speak ----------------------------------------------------------------------------------------------

bool Voices::VoicesAllowed() const { return _stage.IsCommented() && !_stage.match().IsReplayingHistory(); }

bool Voices::IsLocal(Name playerId) const {
  Name local = _stage.match().LocalPlayerId();
  // Without a local player everyone counts as local, with the local priorities and no need to be
  // visible.
  return !local || playerId == local;
}

// Shadows and summons act, their owners speak.
Name Voices::ActorSpeakerId(Name actingId) const {
  // A shadow's owner is read from the id itself, without a lookup; a summon's owner comes from its
  // pawn, and anyone else speaks for himself.
  if (std::size_t shadow = actingId.Text().find(shadowMark); shadow != std::string_view::npos)
    return actingId.Text().substr(0, shadow);
  const Pawn* pawn = _stage.FindPawn(actingId);
  return pawn && pawn->IsSummon && pawn->SummonOwnerPawnId.value_or(Name()) ? *pawn->SummonOwnerPawnId : actingId;
}

bool Voices::AreVoiceEnemies(Name actorId, const Pawn& victim) const {
  // Falls back on the acting pawn if its speaker can't be found. With neither there is no enemy,
  // and so no line for the kill.
  const Pawn* actor = _stage.FindPawn(ActorSpeakerId(actorId));
  if (!actor) actor = _stage.FindPawn(actorId);
  return actor && actor->PlayerId != victim.PlayerId;
}

void Voices::AddVoiceCandidate(Candidates& candidates, Name speakerId, Name visibleId, Priorities priorities,
                               std::string slot) const {
  const Pawn* pawn = _stage.FindPawn(speakerId);
  // The pawn tested is the speaker; visibleId may be another, such as the shadow that acted for
  // him.
  if (slot.empty() || !pawn || pawn->IsKing || pawn->IsSummon || pawn->IsShadow) return;
  bool isLocal = IsLocal(pawn->PlayerId);
  candidates.push_back({isLocal ? priorities.local : priorities.opponent, pawn->PlayerId,
                        std::string(ExtractBasePawnName(speakerId)), std::move(slot), visibleId, isLocal});
}

Voices::Candidates Voices::DeathCandidates(Name victimId, Name killerId) const {
  Candidates all;
  const Pawn* victim = _stage.FindPawn(victimId);
  if (!victim) return all;
  if (AreVoiceEnemies(killerId, *victim)) {
    // A king's killer gets both candidates, so one without a regicide line can still use his kill
    // line.
    if (victim->IsKing)
      AddVoiceCandidate(all, ActorSpeakerId(killerId), killerId, {RegicideLocal, RegicideOpponent}, "regicide");
    AddVoiceCandidate(all, ActorSpeakerId(killerId), killerId, {SpellKillLocal, SpellKillOpponent}, "kill");
  }
  AddVoiceCandidate(all, victimId, victimId, {SpellDeathLocal, SpellDeathOpponent}, "death");  // kings die in silence
  return all;
}

// Only the most important one that has a line is asked, also when it is refused.
void Voices::RequestFirstVoice(Candidates candidates, float maxDuration) const {
  auto* speaker = _stage.world().Find<VoiceSpeaker>();
  if (!speaker) return;
  // The lowest priority value comes first, and among equals the one that was added first.
  std::ranges::stable_sort(candidates, {}, &VoiceCandidate::priority);
  for (const VoiceCandidate& candidate : candidates) {
    // Opponents speak only while the pawn that acted has an object on the board.
    if (!candidate.isLocal && !_stage.PawnObject(candidate.visiblePawnId)) continue;
    const content::ChampionVoiceSO* line = speaker->Resolve(candidate.playerId, candidate.champion, candidate.slot);
    if (!line) continue;
    speaker->RequestVoice(candidate.priority, *line, maxDuration);
    return;
  }
}

void Voices::Say(Name pawnId, Priorities priorities, std::string slot, float maxDuration) const {
  Candidates one;
  AddVoiceCandidate(one, pawnId, pawnId, priorities, std::move(slot));
  RequestFirstVoice(std::move(one), maxDuration);
}

// --- occasions --------------------------------------------------------------------------------------------------

// A cast that kills keeps its line short, so that the kill can be heard.
void Voices::VoiceOnCast(const SpellCastEvent& cast) {
  Cast key{cast.CasterId, cast.SpellId};
  // The same caster and spell speak once a turn; a repeat doesn't move the start time either.
  if (!VoicesAllowed() || !AddOnce(_voicedCasts, key)) return;
  // Noted before the line is requested, so the gap can be measured even if nobody speaks.
  _voiceCastStart.push_back({key, engine::Time().realTime});
  bool kills = std::ranges::find(_voiceKillingCasts, key) != _voiceKillingCasts.end();
  Say(cast.CasterId, {SpellLocal, SpellOpponent}, SpellVoiceSlot(cast.CasterId, cast.SpellId),
      kills ? CastKillGap(cast.SpellId) : unlimited);
}

float Voices::CastKillGap(Name spellId) const {
  const float* measured = MeasuredGaps().Find(spellId);
  // Gaps are kept in game seconds and lines last real ones: 1.2 at double speed leaves 0.6.
  return (measured ? *measured : _stage.settings.voiceCastToKillEstimate) / ScaleOfTime();
}

void Voices::VoiceOnAura(Name casterId, Name spellId) {
  if (!casterId || !VoicesAllowed() || !VoiceSlots::IsAuraPassive(content::Get().pawns.GetSpellSOById(spellId))) return;
  // Shares its list with the casts, so an aura and a cast of the same spell don't both speak. No
  // start time is noted, hence no gap.
  if (AddOnce(_voicedCasts, Cast{casterId, spellId}))
    Say(casterId, {SpellLocal, SpellOpponent}, SpellVoiceSlot(casterId, spellId), unlimited);
}

void Voices::VoiceOnKillDeath(Name victimId) {
  if (!victimId || !VoicesAllowed() || !_voicedDeaths.Add(victimId)) return;
  const Cast* killing = _voiceKillers.Find(victimId);
  auto start = killing ? std::ranges::find(_voiceCastStart, *killing, &CastTime::cast) : _voiceCastStart.end();
  // The reverse of CastKillGap: 0.6 real seconds at double speed are stored as 1.2. Without a
  // noted cast, the earlier value stays.
  if (start != _voiceCastStart.end())
    MeasuredGaps()[killing->spellId] = static_cast<float>(engine::Time().realTime - start->start) * ScaleOfTime();
  // An empty killer is nobody's enemy, which leaves the victim's own line as the only candidate.
  RequestFirstVoice(DeathCandidates(victimId, killing ? killing->casterId : Name()), unlimited);
}

void Voices::VoiceOnDuelOutcome(const DuelEvent& duel) {
  if (!VoicesAllowed() || !AddOnce(_voicedDuels, duel.Order)) return;
  Name winner = duel.WinnerId.value_or(Name());
  if (!duel.BothDied && !winner) return;
  Candidates all;
  for (Name dead : {duel.Pawn1Id, duel.Pawn2Id}) {
    if (!duel.BothDied && dead == winner) continue;
    // Marked here so that VoiceOnKillDeath stays silent about the same pawn later in the turn.
    _voicedDeaths.Add(dead);
    const Pawn* pawn = _stage.FindPawn(dead);
    Name other = dead == duel.Pawn1Id ? duel.Pawn2Id : duel.Pawn1Id;
    // Kings have no death line, so the opponent's regicide takes its place. If both pawns die,
    // each can add a candidate, but one line at most is requested.
    if (!pawn || !pawn->IsKing) AddVoiceCandidate(all, dead, dead, {DuelDeathLocal, DuelDeathOpponent}, "death");
    else if (AreVoiceEnemies(other, *pawn))
      AddVoiceCandidate(all, ActorSpeakerId(other), other, {RegicideLocal, RegicideOpponent}, "regicide");
  }
  if (!duel.BothDied)
    AddVoiceCandidate(all, ActorSpeakerId(winner), winner, {DuelWinLocal, DuelWinOpponent}, "duelwin");
  RequestFirstVoice(std::move(all), unlimited);
}

void Voices::VoiceOnRevive(Name pawnId) {
  if (VoicesAllowed() && _voicedRevivals.Add(pawnId)) Say(pawnId, {ReviveLocal, ReviveOpponent}, "revive", unlimited);
}

void Voices::VoiceOnEvolve(Name pawnId) {
  if (VoicesAllowed() && _voicedEvolutions.Add(pawnId)) Say(pawnId, {EvolveLocal, EvolveOpponent}, "evolve", unlimited);
}

void Voices::PlayInvulnSurviveVoice(Name pawnId, EvolutionLevel level) const {
  // Plays directly through the sound manager, outside the priorities and once-a-turn lists of the
  // other occasions.
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(Name::Find(ChampionIdOf(pawnId)));
  if (champion && champion->DefaultSkin())
    ui::SoundManager::Instance().PlayRandomSound(champion->DefaultSkin()->GetInvulnSurviveSounds(level));
}

}  // namespace match::playback
