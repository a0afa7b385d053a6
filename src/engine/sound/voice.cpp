/*
 * Plays one clip through an OpenAL source. Clips of up to two seconds get one buffer from the
 * sound system; longer ones run through a ring of buffers that the constructor begins to fill and
 * Feed, called each frame, refills. QueuePiece decodes one such buffer and handles looping for
 * them.
 */
#include "engine/sound/voice.h"

#include <AL/alext.h>

#include "engine/sound/audio_clip.h"
#include "engine/sound/ogg_reader.h"
#include "engine/sound/sound_system.h"

namespace engine {
namespace {

constexpr float LongestWhole = 2;  // seconds; longer clips are decoded in pieces
constexpr std::size_t PieceFrames = 4096;

}  // namespace

Voice::Voice(SoundSystem& system, AudioClip& clip, float position, Settings settings)
    : _system(system), _clip(&clip), _length(clip.Length()), _settings(settings) {
  _system.Enter();
  alGenSources(1, &_source);  // when there is none left, this one isn't heard
  alSourcei(_source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcei(_source, AL_SOURCE_SPATIALIZE_SOFT, AL_FALSE);
  alSourcei(_source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
  if (_length > LongestWhole) {
    _reader = clip.Open();
    _reader->Seek(static_cast<std::int64_t>(position * static_cast<float>(_reader->Rate())));
    alGenBuffers(PiecesAhead, _pieces);
    Feed();
  } else {
    alSourcei(_source, AL_BUFFER, static_cast<ALint>(_system.BufferOf(clip)));
    alSourcef(_source, AL_SEC_OFFSET, std::clamp(position, 0.f, _length));
  }
  Apply();
  alSourcePlay(_source);
}

Voice::~Voice() {
  // Must come before the source is deleted, since IsOver and Position ask it. A stopped source
  // gives offset 0, so a finished clip reports its length.
  if (_clip && !_settings.loops) _system.OnSilent.Raise(*_clip, IsOver() ? _length : Position());
  _system.Enter();
  alDeleteSources(1, &_source);
  if (_reader) alDeleteBuffers(PiecesAhead, _pieces);
}

void Voice::Set(Settings settings) {
  if (settings == _settings) return;
  _settings = settings;
  _system.Enter();
  Apply();
}

void Voice::Apply() {
  // A gain of 1 becomes 0.5 and a gain of 2 the full 1; more than that is cut.
  alSourcef(_source, AL_GAIN, std::clamp(_settings.gain * SoundSystem::Headroom, 0.f, 1.f));
  alSourcef(_source, AL_PITCH, std::max(_settings.pitch, 0.01f));
  // OpenAL would repeat the queued pieces and never hand them back, so streamed clips loop in
  // QueuePiece instead.
  alSourcei(_source, AL_LOOPING, _settings.loops && !_reader);
}

void Voice::Pause() {
  _isPaused = true;
  _system.Enter();
  alSourcePause(_source);
}

void Voice::Resume() {
  _isPaused = false;
  _system.Enter();
  alSourcePlay(_source);
}

int Voice::State() const {
  ALint state = AL_STOPPED;
  _system.Enter();
  alGetSourcei(_source, AL_SOURCE_STATE, &state);
  return state;
}

// A streamed source also stops when its queue runs dry, so it is over only once the reader has
// reached the end.
bool Voice::IsOver() const { return (!_reader || _isAtEnd) && State() == AL_STOPPED; }

float Voice::Position() const {
  _system.Enter();
  ALfloat offset = 0;
  alGetSourcef(_source, AL_SEC_OFFSET, &offset);
  if (!_reader) return offset;
  // The offset counts from the oldest queued piece. In a looping clip of 10 seconds, a piece begun
  // at 9.96 and an offset of 0.06 give 10.02, which wraps to 0.02.
  float start = _queued ? static_cast<float>(_starts[_first]) / static_cast<float>(_reader->Rate()) : 0;
  return std::fmod(start + offset, _length);
}

void Voice::Feed() {
  if (!_reader) return;
  _system.Enter();
  ALint played = 0;
  alGetSourcei(_source, AL_BUFFERS_PROCESSED, &played);
  for (; played > 0; --played, --_queued) {
    ALuint piece;
    alSourceUnqueueBuffers(_source, 1, &piece);
    _first = (_first + 1) % PiecesAhead;
  }
  for (int i = 0; i < 2 && _queued < PiecesAhead; ++i)  // the rest in later frames
    if (!QueuePiece()) break;
  // Playing starts at the front of the queue, so the pieces already heard have to be unqueued
  // first.
  if (_queued && !_isPaused && State() == AL_STOPPED) alSourcePlay(_source);  // a frame took too long
}

bool Voice::QueuePiece() {
  std::array<std::int16_t, PieceFrames * 2> samples;
  std::int64_t start = _reader->Position();
  std::size_t done = _reader->Read(samples);
  while (done < samples.size() && _settings.loops) {
    _reader->Seek(0);
    std::size_t more = _reader->Read(std::span(samples).subspan(done));
    // A clip that yields nothing even from its start would keep this loop going for ever.
    if (!more) break;
    done += more;
  }
  // If the clip ends exactly with a full piece, this stays false until the next call reads
  // nothing.
  _isAtEnd = done < samples.size();
  if (!done) return false;
  // With `_first` 22 and three queued, the new piece goes to slot 25 % 24 = 1.
  std::size_t slot = (_first + _queued++) % PiecesAhead;
  _starts[slot] = start;
  alBufferData(_pieces[slot], AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(done * sizeof(std::int16_t)),
               _reader->Rate());
  alSourceQueueBuffers(_source, 1, &_pieces[slot]);
  return true;
}

}  // namespace engine
