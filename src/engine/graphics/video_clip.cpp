/*
 * Reads and writes films as a header followed by packets, each with its length in front, and packs
 * or unpacks these with the VP8 codec. Pictures pass through YUV planes both ways, with their rows
 * taken bottom up each time, so they come back the way up they were given. The decoder keeps its
 * state from packet to packet, so they have to be taken in order, and only the latest picture can
 * be shown.
 */
#include "engine/graphics/video_clip.h"

#include <turbojpeg.h>
#include <vpx/vp8cx.h>
#include <vpx/vp8dx.h>
#include <vpx/vpx_decoder.h>
#include <vpx/vpx_encoder.h>

#include "base/files.h"
#include "base/log.h"

namespace engine {
namespace {

// The length is given because the text holds zero bytes, at which it would otherwise end.
constexpr std::string_view fileMark{"DKIF\0\0\x20\0VP80", 12};
constexpr std::size_t fileHead = 32, frameHead = 12;

// The lowest byte comes first in the file, so this goes from the last one down: 0x40 0x01 gives 1
// * 256 + 64 = 320. Without the cast, bytes above 127 could turn negative and spoil the higher
// bits.
std::uint32_t NumberAt(std::string_view bytes, std::size_t at, int size) {
  std::uint32_t number = 0;
  while (size-- > 0) number = number << 8 | static_cast<std::uint8_t>(bytes[at + size]);
  return number;
}

void AppendNumber(std::string& bytes, std::uint64_t number, int size) {
  for (; size > 0; --size, number >>= 8) bytes += static_cast<char>(number & 0xFF);
}

}  // namespace

// --- files ---

std::optional<Film> Film::Parse(std::string_view file) {
  if (file.size() < fileHead || !file.starts_with(fileMark)) return std::nullopt;
  // The rate is a fraction, cut to a whole number: 30000 / 1001 becomes 29. A divisor of 0 counts
  // as 1.
  Film film{.width = static_cast<int>(NumberAt(file, 12, 2)),
            .height = static_cast<int>(NumberAt(file, 14, 2)),
            .framesPerSecond = static_cast<int>(NumberAt(file, 16, 4) / std::max(NumberAt(file, 20, 4), 1u))};
  // The step is taken after the body, so it uses the length of the frame just added: one of 100
  // bytes moves on by 112.
  for (file.remove_prefix(fileHead); !file.empty(); file.remove_prefix(frameHead + film.frames.back().size())) {
    // The first test keeps the subtraction from wrapping below zero. A last frame that is cut off
    // makes the whole film invalid.
    if (file.size() < frameHead || NumberAt(file, 0, 4) > file.size() - frameHead) return std::nullopt;
    film.frames.emplace_back(file.substr(frameHead, NumberAt(file, 0, 4)));
  }
  // `Length()` divides by the rate, and players need at least one frame, so neither may be 0.
  if (film.framesPerSecond <= 0 || film.frames.empty()) return std::nullopt;
  return film;
}

// The fields after the mark add up to `fileHead`: 12 + 2 + 2 + 4 + 4 + 8 = 32. Those before each
// frame make `frameHead`: 4 + 8 = 12.
std::string Film::File() const {
  std::string file(fileMark);
  AppendNumber(file, width, 2);
  AppendNumber(file, height, 2);
  AppendNumber(file, framesPerSecond, 4);
  AppendNumber(file, 1, 4);
  AppendNumber(file, frames.size(), 8);
  for (std::size_t i = 0; i < frames.size(); ++i) {
    AppendNumber(file, frames[i].size(), 4);
    AppendNumber(file, i, 8);
    file += frames[i];
  }
  return file;
}

std::shared_ptr<const Film> VideoClip::Open() {
  if (_isBroken) return nullptr;
  // The clip holds the film only weakly: players share it while one of them keeps it, and after
  // that it is read again.
  if (auto known = _film.lock()) return known;
  std::optional<Film> film = Film::Parse(base::ReadFile(_file).value_or(""));
  _isBroken = !film;
  if (_isBroken) return base::LogError(_file + ": not a whole film"), nullptr;
  auto read = std::make_shared<const Film>(std::move(*film));
  _film = read;
  return read;
}

// --- unpacking ---

// The JPEG library turns colours into the codec's planes and back: it does that fastest.
struct VideoDecoder::Codec {
  vpx_codec_ctx_t context{};
  const vpx_image_t* last = nullptr;
  tjhandle colours = tjInitDecompress();
};

VideoDecoder::VideoDecoder() : _codec(std::make_unique<Codec>()) {
  vpx_codec_dec_init(&_codec->context, vpx_codec_vp8_dx(), nullptr, 0);
}

VideoDecoder::~VideoDecoder() {
  vpx_codec_destroy(&_codec->context);
  tjDestroy(_codec->colours);
}

void VideoDecoder::Take(std::string_view frame) {
  auto* bytes = reinterpret_cast<const std::uint8_t*>(frame.data());
  bool isSound = vpx_codec_decode(&_codec->context, bytes, frame.size(), nullptr, 0) == VPX_CODEC_OK;
  vpx_codec_iter_t first = nullptr;
  // The picture belongs to the codec and lasts until the next packet is decoded, so it has to be
  // shown before that.
  _codec->last = isSound ? vpx_codec_get_frame(&_codec->context, &first) : nullptr;
}

bool VideoDecoder::ShowLast(Image& picture) const {
  const vpx_image_t* last = _codec->last;
  if (!last) return false;
  int width = static_cast<int>(last->d_w), height = static_cast<int>(last->d_h);
  if (picture.width != width || picture.height != height) picture = Image(width, height);
  const unsigned char* planes[] = {last->planes[0], last->planes[1], last->planes[2]};
  return tjDecodeYUVPlanes(_codec->colours, planes, last->stride, TJSAMP_420, picture.pixels.data(), width, 0, height,
                           TJPF_RGBA, TJFLAG_BOTTOMUP) == 0;
}

// --- packing ---

struct VideoEncoder::Codec {
  vpx_codec_ctx_t context{};
  vpx_image_t planes{};
  tjhandle colours = tjInitCompress();
};

VideoEncoder::VideoEncoder(int width, int height, int framesPerSecond) : _codec(std::make_unique<Codec>()) {
  _film.width = width;
  _film.height = height;
  _film.framesPerSecond = framesPerSecond;
  vpx_codec_enc_cfg_t settings{};
  vpx_codec_enc_config_default(vpx_codec_vp8_cx(), &settings, 0);
  settings.g_w = width;
  settings.g_h = height;
  settings.g_timebase = {1, framesPerSecond};
  // With pictures held back, `Add` could return before the packet of its own picture is there.
  settings.g_lag_in_frames = settings.rc_dropframe_thresh = 0;  // one packet for each picture, at once
  settings.rc_min_quantizer = settings.rc_max_quantizer = 18;   // of 63: outlines stay sharp
  settings.kf_mode = VPX_KF_DISABLED;                           // films are only played from their start
  vpx_codec_enc_init(&_codec->context, vpx_codec_vp8_cx(), &settings, 0);
  vpx_codec_control(&_codec->context, VP8E_SET_CPUUSED, 0);
  vpx_img_alloc(&_codec->planes, VPX_IMG_FMT_I420, width, height, 16);
}

VideoEncoder::~VideoEncoder() {
  vpx_img_free(&_codec->planes);
  vpx_codec_destroy(&_codec->context);
  tjDestroy(_codec->colours);
}

bool VideoEncoder::Add(const Image& picture) {
  if (picture.width != _film.width || picture.height != _film.height || picture.channels != 4) return false;
  vpx_image_t& planes = _codec->planes;
  if (tjEncodeYUVPlanes(_codec->colours, picture.pixels.data(), picture.width, 0, picture.height, TJPF_RGBA,
                        planes.planes, planes.stride, TJSAMP_420, TJFLAG_BOTTOMUP) != 0)
    return false;
  // Time is counted in frames, as `g_timebase` says. A picture that failed adds no frame, so the
  // next one takes its number.
  auto number = static_cast<vpx_codec_pts_t>(_film.frames.size());
  if (vpx_codec_encode(&_codec->context, &planes, number, 1, 0, VPX_DL_GOOD_QUALITY) != VPX_CODEC_OK) return false;
  vpx_codec_iter_t next = nullptr;
  // The encoder may hand out other kinds of packets too. Frames are copied, as their memory is the
  // encoder's own.
  while (const vpx_codec_cx_pkt_t* packet = vpx_codec_get_cx_data(&_codec->context, &next))
    if (packet->kind == VPX_CODEC_CX_FRAME_PKT)
      _film.frames.emplace_back(static_cast<const char*>(packet->data.frame.buf), packet->data.frame.sz);
  return true;
}

}  // namespace engine
