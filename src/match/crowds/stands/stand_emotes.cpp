/*
 * Plays emotes in the bubbles of a stand's creatures. Those of the crowd go through `Say`, which
 * draws a delay and a duration and keeps the running sequence in `_bubbles`, so that
 * `ClearAllEmotes` can stop them together. A spectator's emote starts at once and is kept with its
 * seat instead, where the next one replaces it. Both run the same sequence: close, open empty,
 * hold the picture, close, and bring back the button.
 */
#include "match/crowds/stands/stand_emotes.h"

#include "base/maths.h"
#include "base/random.h"
#include "content/catalogues.h"
#include "match/companions/mascots/mascot.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using base::SharedRandom, content::EmoteSO, ui::SoundManager, ui::Sounds;

constexpr std::array<std::string_view, 5> WinEmoteNames = {"WP", "Big brain", "200IQ", "Clap Clap", "EZ"};
constexpr std::string_view LoseEmoteName = "RIP", IdleEmoteName = "Tic tac";
constexpr float EmoteDelay = 0.35f;  // a bubble opens and closes empty

void CloseBubble(const SpawnedRidoz& ridoz) {
  if (ridoz.EmoteCtrl) ridoz.EmoteCtrl->HideAll();
  Play(ridoz.EmoteSkeleton, "idle", true);
}

void MoveBody(const SpawnedRidoz& ridoz) {
  Play(ridoz.Skeleton, ridoz.AnimationName("emote"), false);
  Queue(ridoz.Skeleton, ridoz.AnimationName("idle"), true);
}

// Each frame anew, against an older sequence on the same bubble. An empty name keeps it empty.
Sequence Hold(Ref<EmoteAttachmentController> bubble, std::string attachment, float seconds) {
  // Ends early when the bubble is destroyed, so the caller must check it again before further use.
  for (float passed = 0; passed < seconds && bubble; passed += co_await engine::NextFrame()) {
    if (attachment.empty()) bubble->HideAll();
    else bubble->SetAttachment(attachment);
  }
}

Sequence SpectatorEmoteSequence(SpawnedRidoz ridoz, std::string attachment, float initialDelay, float duration) {
  if (initialDelay > 0) co_await engine::Seconds(initialDelay);
  // Checked after the wait, during which the creature may have been dismissed.
  if (!ridoz.EmoteSkeleton || !ridoz.EmoteCtrl) co_return;
  CloseBubble(ridoz);
  co_await engine::NextFrame();
  Play(ridoz.EmoteSkeleton, "emotes", false);
  co_await Hold(ridoz.EmoteCtrl, "", EmoteDelay);
  co_await Hold(ridoz.EmoteCtrl, attachment, duration);
  CloseBubble(ridoz);
  co_await Hold(ridoz.EmoteCtrl, "", EmoteDelay);
  if (ridoz.HasButton && ridoz.EmoteCtrl) ridoz.EmoteCtrl->ShowEmote(Mascot::ButtonAttachment);
}

}  // namespace

StandEmotes::StandEmotes(Component& stand, StandSeating& seating, const StandTimes& times)
    : emoteDatabase(&content::Get().emotes), _stand(stand), _seating(seating), _times(times) {}

// --- the crowd --------------------------------------------------------------------------------------------------

void StandEmotes::PlayWinEmotes(float percentRidozHappy) {
  if (_seating.Decor().empty()) return;
  SoundManager::Sfx(&Sounds::puzzleCrowdCheer);
  for (const SpawnedRidoz& ridoz : SomeOfCrowd(CountOf(percentRidozHappy))) {
    MoveBody(ridoz);
    // Each creature draws its own emote. If the catalogue lacks the name, `Say` does nothing and
    // only the body moves.
    Say(ridoz, FindEmoteByName(SharedRandom().Pick(WinEmoteNames)), _times.emoteStaggerMax);
  }
}

// The earlier the failure, the more of them mourn.
void StandEmotes::PlayLoseEmotes(int turnsRemaining, int turnLimit) {
  const EmoteSO* emote = FindEmoteByName(LoseEmoteName);
  if (_seating.Decor().empty() || !emote) return;
  // With 3 of 10 turns left the share is 0.3, so 6 of a crowd of 20 mourn; with none left the
  // lower limit of 0.1 still gives 2. Without a turn limit it is half.
  float share = turnLimit < 1 ? 0.5f : static_cast<float>(turnsRemaining) / static_cast<float>(turnLimit);
  SoundManager::Sfx(&Sounds::puzzleCrowdAww);
  for (const SpawnedRidoz& ridoz : SomeOfCrowd(CountOf(std::max(share, 0.1f))))
    Say(ridoz, emote, _times.emoteStaggerMax);
}

void StandEmotes::StartIdleTicTac() {
  // Stops an earlier loop first, so that two never run side by side.
  StopIdleTicTac();
  _idleLoop = _stand.Start(IdleLoop());
}

void StandEmotes::StopIdleTicTac() {
  _idleLoop.Stop();
  // This also ends win and lose emotes that are still showing, not just the idle ones.
  ClearAllEmotes();
}

Sequence StandEmotes::IdleLoop() {
  co_await engine::Seconds(_times.idleTicTacDelay);
  // If the catalogue has no such emote, the loop ends here.
  const EmoteSO* emote = FindEmoteByName(IdleEmoteName);
  while (emote) {
    for (const SpawnedRidoz& ridoz : SomeOfCrowd(1 + SharedRandom().Below(2))) Say(ridoz, emote, 0.2f);
    co_await engine::Seconds(_times.idleTicTacInterval);
  }
}

void StandEmotes::ClearAllEmotes() {
  for (engine::SequenceHandle& bubble : _bubbles) bubble.Stop();
  _bubbles.clear();
  // A stopped sequence never reaches its own closing step, so the bubbles are closed here.
  for (const auto& [seat, ridoz] : _seating.Decor()) CloseBubble(ridoz);
}

void StandEmotes::Say(const SpawnedRidoz& ridoz, const EmoteSO* emote, float latestStart) {
  if (!emote || !ridoz.EmoteCtrl) return;
  float delay = SharedRandom().Between(0, latestStart);
  float duration = SharedRandom().Between(_times.emoteDurationMin, _times.emoteDurationMax);
  _bubbles.push_back(_stand.Start(SpectatorEmoteSequence(ridoz, emote->attachmentName, delay, duration)));
}

int StandEmotes::CountOf(float share) const {
  // At least one, even for a share of 0; `SomeOfCrowd` limits the count to those present.
  return std::max(1, base::Round(std::clamp(share, 0.0f, 1.0f) * static_cast<float>(_seating.Decor().size())));
}

std::vector<SpawnedRidoz> StandEmotes::SomeOfCrowd(int count) const {
  std::vector<SpawnedRidoz> some;
  for (const auto& [seat, ridoz] : _seating.Decor()) some.push_back(ridoz);
  // Shuffling copies and cutting the list means that no creature is chosen twice.
  SharedRandom().Shuffle(some);
  some.resize(std::min<std::size_t>(some.size(), count));
  return some;
}

// --- real spectators --------------------------------------------------------------------------------------------

void StandEmotes::PlaySeatEmote(int seatIndex, Name emoteId) {
  SpawnedRidoz* ridoz = _seating.SpectatorAt(seatIndex);
  const EmoteSO* emote = FindEmoteById(emoteId);
  if (!ridoz || !emote) return;
  // Otherwise two sequences would set the same bubble frame by frame.
  ridoz->Emote.Stop();
  MoveBody(*ridoz);
  if (emote->sound) SoundManager::Instance().PlaySound(emote->sound);
  // The handle goes into the seat's entry, so clearing the crowd's emotes leaves this one running.
  ridoz->Emote = _stand.Start(SpectatorEmoteSequence(*ridoz, emote->attachmentName, 0, _times.emoteDurationMax));
}

// --- the catalogue ----------------------------------------------------------------------------------------------

std::string StandEmotes::EmoteDisplayName(Name emoteId) const {
  const EmoteSO* emote = FindEmoteById(emoteId);
  // An unknown emote, or one without a name, shows its id.
  return emote && !emote->emoteName.empty() ? emote->emoteName : emoteId.String();
}

const EmoteSO* StandEmotes::FindEmoteById(Name id) const {
  return emoteDatabase && id ? emoteDatabase->GetById(id) : nullptr;
}

const EmoteSO* StandEmotes::FindEmoteByName(std::string_view name) const {
  if (!emoteDatabase) return nullptr;
  auto found = std::ranges::find(emoteDatabase->allEmotes, name, &EmoteSO::emoteName);
  // Points into the catalogue's own list; nothing is copied.
  return found == emoteDatabase->allEmotes.end() ? nullptr : &*found;
}

}  // namespace match
