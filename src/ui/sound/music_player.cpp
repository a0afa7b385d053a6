/*
 * Plays the menu's and the match's music on two looping sources and fades between them. Play
 * merely sets the target and starts its source; the volumes move in Fade, which has to be called
 * repeatedly and which pauses or stops a source once it is silent. Entries are told apart by
 * address, so the target must be one of the two given to the constructor to be heard.
 */
#include "ui/sound/music_player.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "engine/sound/audio_source.h"

namespace ui {

MusicPlayer::MusicPlayer(engine::Object& host, const MusicEntry& menu, const MusicEntry& game, const Changed& changed)
    : _menu(MakeTrack(host, menu)), _game(MakeTrack(host, game)), _changed(changed) {}

MusicPlayer::Track MusicPlayer::MakeTrack(engine::Object& host, const MusicEntry& entry) const {
  auto& source = host.Add<engine::AudioSource>();
  source.clip = engine::Load<engine::AudioClip>(entry.clip.Text());
  source.group = engine::SoundGroup::Music;
  source.loops = true;
  // Silent at first, so that Fade brings the music in from nothing.
  source.volume = 0;
  return {entry, source};
}

bool MusicPlayer::IsPlaying() const { return _menu.source.IsPlaying() || _game.source.IsPlaying(); }

std::string_view MusicPlayer::LabelOf(base::Ref<const MusicEntry> entry) const {
  if (!entry) return "NULL";
  return entry == &_menu.entry ? "MENU" : entry == &_game.entry ? "GAME" : "OTHER";
}

void MusicPlayer::Play(base::Ref<const MusicEntry> entry) {
  std::string_view label = LabelOf(entry);
  base::LogInfo(base::Format("[SoundManager] PlayMusic({0}). currentTarget={1}, menuPlaying={2}, gamePlaying={3}",
                             label, LabelOf(_target), _menu.source.IsPlaying(), _game.source.IsPlaying()));
  // Asking again for the current piece must not restart it or tell the listeners.
  if (entry == _target)
    return base::LogInfo(base::Format("[SoundManager] PlayMusic skipped (already target={0}).", label));
  _target = entry;
  _changed.Raise(entry);
  if (entry == &_menu.entry && _menu.source.clip) {
    // Its volume simply rises again from where the fade had got to.
    if (_menu.source.IsPlaying()) return;  // it was fading out
    _menu.source.Play();
    base::LogInfo(
        base::Format("[SoundManager] Menu source Play() (resume from time={0:F2}s).", _menu.source.Position()));
  } else if (entry == &_game.entry && _game.source.clip) {
    // Stopped first, so that a match starts from the beginning even if the last one's music is
    // still fading out.
    _game.source.Stop();
    _game.source.Play();
    base::LogInfo("[SoundManager] Game source restart from 0.");
  } else if (_menu.entry.clip || _game.entry.clip) {  // benches play without any music
    base::LogWarning(
        base::Format("[SoundManager] PlayMusic({0}) — no matching source. menuSrc=True, gameSrc=True, "
                     "menuClip={1}, gameClip={2}",
                     label, bool(_menu.source.clip), bool(_game.source.clip)));
  }
}

// With a step of 0.125, a track whose entry has a volume of 0.5 needs four calls from silence to
// full. The other falls by the same step in the same calls.
void MusicPlayer::Fade(float step) {
  for (const Track& track : {_menu, _game})
    if (track.source.clip)
      track.source.volume =
          base::MoveTowards(track.source.volume, _target == &track.entry ? track.entry.volume : 0, step);
  if (HasFadedOut(_menu)) {
    _menu.source.Pause();
    base::LogInfo(base::Format("[SoundManager] Menu source PAUSED at time={0:F2}s.", _menu.source.Position()));
  }
  if (HasFadedOut(_game)) {
    _game.source.Stop();
    base::LogInfo("[SoundManager] Game source STOPPED.");
  }
}

bool MusicPlayer::HasFadedOut(const Track& track) const {
  // The check of the target matters: a track that Play has just started is still at volume 0 and
  // would otherwise be halted at once.
  return track.source.IsPlaying() && track.source.volume <= 0.0001f && _target != &track.entry;
}

void MusicPlayer::Clear() {
  // Listeners hear of it only if there was a target to drop.
  if (std::exchange(_target, nullptr)) _changed.Raise(nullptr);
}

void MusicPlayer::Stop() {
  _menu.source.Stop();
  _game.source.Stop();
}

}  // namespace ui
