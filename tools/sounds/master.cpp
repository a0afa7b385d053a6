/*
 * Measures sound, brings it to a loudness, trims it and packs it as Ogg Vorbis. BringTo relies on
 * MeasureSound for its gain and on Limit to hold the peaks, and WriteOgg encodes in memory before
 * it touches the file.
 */
#include "master.h"

#include <ebur128.h>
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "base/files.h"
#include "filter.h"

namespace sounds {
namespace {

constexpr float Ceiling = 0.89f;  // -1 dB: packing adds a little
constexpr float MomentSeconds = 0.4f, MusicSeconds = 10;

// Left and right take turns, with `silence` frames of zeros at both ends.
std::vector<float> Interleave(const Stereo& sound, std::size_t silence = 0) {
  std::vector<float> samples((sound.Size() + 2 * silence) * 2);
  for (std::size_t i = 0; i < sound.Size(); ++i) {
    samples[2 * (i + silence)] = sound.left[i];
    samples[2 * (i + silence) + 1] = sound.right[i];
  }
  return samples;
}

// Turns down in time for each peak, and slowly up again.
void Limit(Stereo& sound) {
  constexpr std::size_t ahead = Rate / 200;
  std::vector<float> wanted(sound.Size(), 1);
  for (std::size_t i = 0; i < sound.Size(); ++i) {
    float peak = std::max(std::abs(sound.left[i]), std::abs(sound.right[i]));
    if (peak <= Ceiling) continue;
    // The 240 frames (5 ms) before a peak want its gain as well. Where peaks lie close together,
    // the lowest gain wins.
    for (std::size_t j = i - std::min(i, ahead); j <= i; ++j) wanted[j] = std::min(wanted[j], Ceiling / peak);
  }
  float gain = 1;
  for (std::size_t i = 0; i < sound.Size(); ++i) {
    // Going down, 240 steps leave less than a thousandth of the way. Coming up takes about 3300
    // frames for 63%.
    gain += (wanted[i] - gain) * (wanted[i] < gain ? 0.03f : 0.0003f);
    // Catches the little that the gliding gain still lets through.
    sound.left[i] = std::clamp(sound.left[i] * gain, -Ceiling, Ceiling);
    sound.right[i] = std::clamp(sound.right[i] * gain, -Ceiling, Ceiling);
  }
}

}  // namespace

Measure MeasureSound(const Stereo& sound) {
  Measure measure{.seconds = static_cast<float>(sound.Size()) / Rate};
  for (std::size_t i = 0; i < sound.Size(); ++i)
    measure.peak = std::max({measure.peak, std::abs(sound.left[i]), std::abs(sound.right[i])});

  bool isMusic = measure.seconds > MusicSeconds;
  int mode = isMusic ? EBUR128_MODE_I : EBUR128_MODE_M;
  std::unique_ptr<ebur128_state, void (*)(ebur128_state*)> meter(ebur128_init(2, Rate, mode),
                                                                 [](ebur128_state* state) { ebur128_destroy(&state); });
  // The meter's moment is 0.4 s long. Silence around a shorter sound lets the whole of it fall
  // into one window.
  std::vector<float> samples = Interleave(sound, isMusic ? 0 : static_cast<std::size_t>(MomentSeconds * Rate));
  // Stays when no moment gives a higher value, as with pure silence.
  double loudness = -99;
  constexpr std::size_t step = Rate / 100;
  for (std::size_t at = 0; at < samples.size() / 2; at += step) {
    ebur128_add_frames_float(meter.get(), &samples[at * 2], std::min(step, samples.size() / 2 - at));
    double now;
    if (!isMusic && ebur128_loudness_momentary(meter.get(), &now) == EBUR128_SUCCESS)
      loudness = std::max(loudness, now);
  }
  if (isMusic) ebur128_loudness_global(meter.get(), &loudness);
  measure.loudness = static_cast<float>(loudness);
  return measure;
}

void BringTo(float loudness, Stereo& sound) {
  for (int round = 0; round < 3; ++round) {  // limiting takes some of it away again
    // 6 dB too quiet gives 10^(6 / 20), about twice the samples.
    float gain = std::pow(10.f, (loudness - MeasureSound(sound).loudness) / 20);
    for (std::size_t i = 0; i < sound.Size(); ++i) sound.left[i] *= gain, sound.right[i] *= gain;
    Limit(sound);
  }
}

void TrimEnd(Stereo& sound) {
  // The end is cut where both sides stay below a thousandth of the peak, 60 dB down. One frame is
  // kept even of a sound without any level.
  float peak = MeasureSound(sound).peak;
  std::size_t end = sound.Size();
  while (end > 1 && std::max(std::abs(sound.left[end - 1]), std::abs(sound.right[end - 1])) < peak / 1000) --end;
  sound.Resize(end);
  std::size_t fade = std::min<std::size_t>(end, Rate / 100);
  // Counts back from the end: the last frame becomes 0, and 10 ms earlier the level is nearly
  // full.
  for (std::size_t i = 0; i < fade; ++i) {
    float level = static_cast<float>(i) / static_cast<float>(fade);
    sound.left[end - 1 - i] *= level;
    sound.right[end - 1 - i] *= level;
  }
}

void WriteOgg(const Stereo& sound, const std::string& file) {
  // Owns the state of both libraries. They refer to each other, so they are cleared in the reverse
  // order.
  struct Encoder {
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state dsp;
    vorbis_block block;
    ogg_stream_state stream;
    std::string bytes;

    Encoder() {
      vorbis_info_init(&info);
      vorbis_encode_init_vbr(&info, 2, Rate, 0.4f);
      vorbis_comment_init(&comment);
      vorbis_analysis_init(&dsp, &info);
      vorbis_block_init(&dsp, &block);
      ogg_stream_init(&stream, 1);
    }
    ~Encoder() {
      ogg_stream_clear(&stream);
      vorbis_block_clear(&block);
      vorbis_dsp_clear(&dsp);
      vorbis_comment_clear(&comment);
      vorbis_info_clear(&info);
    }
    // Takes pages as long as `next` gives some. Their bytes lie in the stream's own memory and
    // have to be copied before the next call.
    void Keep(int (*next)(ogg_stream_state*, ogg_page*)) {
      ogg_page page;
      while (next(&stream, &page)) {
        bytes.append(reinterpret_cast<char*>(page.header), static_cast<std::size_t>(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), static_cast<std::size_t>(page.body_len));
      }
    }
    void Begin() {
      ogg_packet packets[3];
      vorbis_analysis_headerout(&dsp, &comment, &packets[0], &packets[1], &packets[2]);
      for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
      // Flushing ends the page here, because Vorbis wants its sound to begin on a fresh one.
      Keep(&ogg_stream_flush);
    }
    // Has to run after each portion of samples, until the encoder has no whole block left.
    void Encode() {
      ogg_packet packet;
      while (vorbis_analysis_blockout(&dsp, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        while (vorbis_bitrate_flushpacket(&dsp, &packet)) ogg_stream_packetin(&stream, &packet);
        Keep(&ogg_stream_pageout);
      }
    }
  } encoder;

  encoder.Begin();
  constexpr std::size_t step = 1024;
  for (std::size_t at = 0; at < sound.Size(); at += step) {
    std::size_t count = std::min(step, sound.Size() - at);
    float** room = vorbis_analysis_buffer(&encoder.dsp, static_cast<int>(count));
    std::copy_n(&sound.left[at], count, room[0]);
    std::copy_n(&sound.right[at], count, room[1]);
    vorbis_analysis_wrote(&encoder.dsp, static_cast<int>(count));
    encoder.Encode();
  }
  // Zero frames tell the encoder that the sound is over. The Encode behind it fetches the blocks
  // that were held back and the last page.
  vorbis_analysis_wrote(&encoder.dsp, 0);
  encoder.Encode();
  if (!base::WriteFile(file, encoder.bytes)) throw std::runtime_error(file + ": can't be written");
}

}  // namespace sounds
