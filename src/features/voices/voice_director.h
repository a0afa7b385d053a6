#pragma once
// The one player of the champions' lines. In matches they speak one at a time, the most urgent first; a second channel
// lets the player try lines at any time. A slot in which nothing was put is silent.

#include <cfloat>
#include <vector>

#include "engine/sound/audio_source.h"
#include "features/common.h"
#include "match/playback/surroundings.h"
#include "net/wire/account_records.h"
#include "ui/widgets/lasting.h"

namespace features {

using content::ChampionVoiceSO, match::VoicePriority;

// The lines that wait while another one is spoken. Times are real seconds.
class VoiceQueue {
 public:
  static constexpr float MaxWait = 1.5f, NoLimit = FLT_MAX;
  static constexpr std::size_t MaxPending = 8;

  // A full queue gives up its least urgent line for a more urgent one. A line waits only once.
  bool Add(VoicePriority priority, const ChampionVoiceSO& voice, double now, float maxDuration = NoLimit);
  void DropStale(double now);
  const ChampionVoiceSO* TakeNext(double now);  // the most urgent one that still ends in time
  bool IsEmpty() const { return _pending.empty(); }
  void Clear() { _pending.clear(); }

 private:
  struct Pending {
    VoicePriority Prio;
    const ChampionVoiceSO* Voice;
    double RequestedAt;
    float MaxDuration;
  };
  std::vector<Pending> _pending;  // the most urgent first, equals in the order in which they came
};

class VoiceDirector : public ui::Lasting<VoiceDirector, match::VoiceSpeaker> {
 public:
  static constexpr std::string_view ObjectName = "VoiceDirector";
  using Id = std::string_view;

  // --- which line ---
  static bool IsLocal(base::Name playerId);
  static const net::VoiceLoadout* LoadoutFor(bool local);
  static const ChampionVoiceSO* FromLoadout(const net::VoiceLoadout* loadout, Id championId, Id slotKey);
  static const ChampionVoiceSO* ResolveSide(bool local, Id championId, Id slotKey);
  const ChampionVoiceSO* Resolve(base::Name playerId, Id championId, Id slotKey) override;

  // --- in matches; true: the line is spoken or waits ---
  bool RequestVoice(VoicePriority priority, const ChampionVoiceSO& voice, float maxDuration) override;
  static bool Request(VoicePriority priority, base::Name playerId, Id championId, Id slotKey,
                      float maxDuration = VoiceQueue::NoLimit);
  static bool RequestSide(VoicePriority priority, bool local, Id championId, Id slotKey,
                          float maxDuration = VoiceQueue::NoLimit);
  static bool RequestIfIdle(VoicePriority priority, base::Name playerId, Id championId, Id slotKey);
  static bool RequestDraft(Id championId, Id slotKey);
  bool IsBusy() const { return _voice && _voice->IsPlaying(); }
  const ChampionVoiceSO* Speaking() const { return IsBusy() ? _playing : nullptr; }
  void ClearQueue() override { _queue.Clear(); }  // what is being said goes on

  // --- trying lines ---
  static void PlayPreview(const ChampionVoiceSO* voice);
  static void StopPreview();
  static bool IsPreviewPlaying();
  static bool VoicesMuted();

  void Created() override;
  void Frame() override;

 private:
  void TryPlayNext();

  Ref<engine::AudioSource> _voice, _preview;
  VoiceQueue _queue;
  const ChampionVoiceSO* _playing = nullptr;
};

}  // namespace features
