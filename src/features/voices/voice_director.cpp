/*
 * Finds the line that a side has put in a champion's slot and speaks it. The request methods
 * resolve a loadout to a line and end in RequestVoice, which queues it and tries at once to play
 * it; Frame tries again as long as lines wait. Matches and previews have a source each, so trying
 * a line doesn't cut off one spoken in a match. A slot that resolves to nothing makes the request
 * return false, which tells the caller that no line will come.
 */
#include "features/voices/voice_director.h"

#include <algorithm>

#include "content/cosmetics/champion_voice_catalog.h"
#include "content/device/art.h"
#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using net::NetworkManager;

void Speak(engine::AudioSource& source, const ChampionVoiceSO& voice) {
  source.Stop();
  source.group = engine::SoundGroup::Voice;
  source.clip = content::Load(voice.clip);
  source.volume = base::Clamp(voice.volume, 0.f, 1.f);
  source.Play();
}

// Without a line the answer is false before the director is even asked for.
bool RequestIfAny(VoicePriority priority, const ChampionVoiceSO* voice, float maxDuration) {
  return voice && VoiceDirector::Instance().RequestVoice(priority, *voice, maxDuration);
}

}  // namespace

bool VoiceQueue::Add(VoicePriority priority, const ChampionVoiceSO& voice, double now, float maxDuration) {
  // A line that already waits keeps its first priority, time and limit; the new request changes
  // none of them.
  if (std::ranges::count(_pending, &voice, &Pending::Voice) > 0) return true;
  if (_pending.size() == MaxPending) {
    // Smaller values are more urgent. If the last of eight lines has priority 5, a newcomer with 5
    // is refused and one with 4 takes its place.
    if (priority >= _pending.back().Prio) return false;
    _pending.pop_back();
  }
  // The upper bound puts a line behind those of equal priority, which keeps them in the order of
  // their requests.
  _pending.insert(std::ranges::upper_bound(_pending, priority, {}, &Pending::Prio),
                  {priority, &voice, now, maxDuration});
  return true;
}

void VoiceQueue::DropStale(double now) {
  std::erase_if(_pending, [now](const Pending& one) { return now - one.RequestedAt > MaxWait; });
}

const ChampionVoiceSO* VoiceQueue::TakeNext(double now) {
  while (!_pending.empty()) {
    Pending next = _pending.front();
    _pending.erase(_pending.begin());
    // The limit counts from the request, so the time spent waiting is taken off. With a limit of 3
    // s and 1 s waited, a line of 2 s is taken and one of 2.5 s is thrown away for good before the
    // next is tried.
    if (next.Voice->Duration() <= next.MaxDuration - (now - next.RequestedAt)) return next.Voice;
  }
  return nullptr;
}

void VoiceDirector::Created() {
  _voice = &object().Add<engine::AudioSource>();
  _preview = &object().Add<engine::AudioSource>();
  WhileAlive(world().scenes().loaded, [this](const std::string&, engine::Scenes::Mode mode) {
    // Lines requested in the scene that is being replaced must not be spoken in the new one.
    // Scenes loaded in another mode leave the queue alone.
    if (mode == engine::Scenes::Mode::Single) ClearQueue();
  });
}

// --- which line -------------------------------------------------------------------------------------------------

bool VoiceDirector::IsLocal(base::Name playerId) {
  const match::GameManager& game = match::GameManager::Instance();
  // As long as no local player is known, every id counts as local.
  return !game.LocalPlayerId() || game.LocalPlayerId() == playerId;
}

const net::VoiceLoadout* VoiceDirector::LoadoutFor(bool local) {
  const NetworkManager& network = NetworkManager::Instance();
  if (const match::GameManager& game = match::GameManager::Instance(); game.IsOnlineMode()) {
    const net::Participant& side = local ? network.participants.Local : network.participants.Opponent;
    // Online, the loadout that came with the participant goes before the wardrobe on this device.
    if (side.VoiceLoadout) return &*side.VoiceLoadout;
    // A live spectator gets silence here; otherwise the local side would speak with the
    // spectator's own wardrobe. Anyone else falls through to that wardrobe for the local side and
    // to none for the opponent.
    if (game.IsLiveSpectator()) return nullptr;
  }
  return local ? &network.wardrobe.VoiceLoadout() : nullptr;
}

const ChampionVoiceSO* VoiceDirector::FromLoadout(const net::VoiceLoadout* loadout, Id championId, Id slotKey) {
  if (!loadout || championId.empty() || slotKey.empty()) return nullptr;
  auto slots = loadout->find(std::string(championId));
  if (slots == loadout->end()) return nullptr;
  auto chosen = slots->second.find(std::string(slotKey));
  const ChampionVoiceSO* voice =
      chosen == slots->second.end() ? nullptr : content::ChampionVoiceCatalog::Get(chosen->second);
  // The line must belong to the champion that speaks. An entry that names another champion's line
  // counts as an empty slot.
  return voice && voice->pawnId.Text() == championId ? voice : nullptr;
}

const ChampionVoiceSO* VoiceDirector::ResolveSide(bool local, Id championId, Id slotKey) {
  return FromLoadout(LoadoutFor(local), championId, slotKey);
}

const ChampionVoiceSO* VoiceDirector::Resolve(base::Name playerId, Id championId, Id slotKey) {
  return ResolveSide(IsLocal(playerId), championId, slotKey);
}

// --- in matches -------------------------------------------------------------------------------------------------

bool VoiceDirector::RequestVoice(VoicePriority priority, const ChampionVoiceSO& voice, float maxDuration) {
  // Refuses what can't be heard in full: a clip that doesn't load, or a line longer than its limit
  // even if it started now.
  if (!content::Load(voice.clip) || maxDuration < voice.Duration()) return false;
  // The line being spoken has left the queue, so Add wouldn't notice the repeat and it would be
  // said twice.
  if (Speaking() == &voice) return true;
  if (!_queue.Add(priority, voice, engine::Time().realTime, maxDuration)) return false;
  TryPlayNext();
  return true;
}

bool VoiceDirector::Request(VoicePriority priority, base::Name playerId, Id championId, Id slotKey, float maxDuration) {
  return RequestSide(priority, IsLocal(playerId), championId, slotKey, maxDuration);
}

bool VoiceDirector::RequestSide(VoicePriority priority, bool local, Id championId, Id slotKey, float maxDuration) {
  return RequestIfAny(priority, ResolveSide(local, championId, slotKey), maxDuration);
}

bool VoiceDirector::RequestIfIdle(VoicePriority priority, base::Name playerId, Id championId, Id slotKey) {
  if (VoicesMuted()) return false;  // the usual sound can be heard
  // HasInstance comes first so that a mere question doesn't bring the director into being.
  if (HasInstance() && (Instance().IsBusy() || !Instance()._queue.IsEmpty())) return false;
  return Request(priority, playerId, championId, slotKey);
}

bool VoiceDirector::RequestDraft(Id championId, Id slotKey) {
  const NetworkManager& network = NetworkManager::Instance();
  return RequestIfAny(VoicePriority::Draft, FromLoadout(&network.wardrobe.VoiceLoadout(), championId, slotKey),
                      VoiceQueue::NoLimit);
}

void VoiceDirector::Frame() {
  if (!_queue.IsEmpty()) TryPlayNext();
}

void VoiceDirector::TryPlayNext() {
  double now = engine::Time().realTime;
  // Done even while a line is spoken, so that what waited more than MaxWait behind it is gone when
  // the source falls silent.
  _queue.DropStale(now);
  if (IsBusy()) return;
  // Becomes null when no waiting line fits. Speaking trusts this pointer only while the source
  // plays, so it needn't be cleared when a line ends.
  _playing = _queue.TakeNext(now);
  if (_playing) Speak(*_voice, *_playing);
}

// --- trying lines -----------------------------------------------------------------------------------------------

void VoiceDirector::PlayPreview(const ChampionVoiceSO* voice) {
  if (voice && content::Load(voice->clip)) Speak(*Instance()._preview, *voice);
}

void VoiceDirector::StopPreview() {
  if (HasInstance()) Instance()._preview->Stop();
}

bool VoiceDirector::IsPreviewPlaying() { return HasInstance() && Instance()._preview->IsPlaying(); }

bool VoiceDirector::VoicesMuted() {
  constexpr float silent = 0.0001f;
  const ui::SoundManager& sounds = ui::SoundManager::Instance();
  // The quieter of the two volumes decides, since either one at zero is enough for silence.
  return std::min(sounds.Volume(ui::Volumes::Voice), sounds.Volume(ui::Volumes::Master)) <= silent;
}

}  // namespace features
