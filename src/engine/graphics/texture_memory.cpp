#include "engine/graphics/texture_memory.h"

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>

#include "engine/graphics/context.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/graphics/texture_job.h"

namespace engine {
namespace {

constexpr std::size_t threads = 3;                                  // each holds a whole page while it unpacks it
constexpr std::size_t bytesOfFrame = 4 * TextureMemory::mebibyte;   // handed over without anybody noticing
constexpr std::size_t mostAhead = 32 * TextureMemory::mebibyte;     // unpacked, while frames are too slow to take it
constexpr double longestMissing = 1;                                // seconds without a new picture on the screen
constexpr double leastPatience = 1, mostPatience = 15;              // seconds
constexpr double longestFrame =
    leastPatience / 2;  // that counts: what the one before has drawn isn't unused in a slow one

}  // namespace

struct TextureMemory::Queue {
  std::mutex mutex;
  std::deque<std::shared_ptr<TextureJob>> waiting;
  std::atomic<std::size_t> ahead = 0;  // bytes

  std::shared_ptr<TextureJob> Take() {
    std::scoped_lock lock(mutex);
    if (waiting.empty() || ahead > mostAhead) return nullptr;
    auto first = std::move(waiting.front());
    waiting.pop_front();
    return first;
  }
};

TextureMemory::TextureMemory() : _queue(std::make_shared<Queue>()), _jobs(threads) {}

TextureMemory& TextureMemory::Get() {
  static auto& memory = *new TextureMemory;
  return memory;
}

void TextureMemory::Advance(double seconds) {
  _now += std::min(seconds, longestFrame);
  TakeFinished();
  StartJobs();
  TakeBackUnused();
}

// --- coming ---

void TextureMemory::Fetch(const StreamedTexture& texture, std::shared_ptr<TextureJob> job) {
  if (std::ranges::find(_coming, &texture) == _coming.end()) _coming.push_back(&texture);
  {
    std::scoped_lock lock(_queue->mutex);
    _queue->waiting.push_back(std::move(job));
  }
  StartJobs();
}

void TextureMemory::StartJobs() {
  auto waiting = [this] {
    std::scoped_lock lock(_queue->mutex);
    return _queue->waiting.size();
  }();
  for (auto& job : _jobs) {
    if (waiting == 0) return;
    if (job.IsRunning()) continue;
    job = base::StartJob([queue = _queue](std::stop_token) {
      while (auto next = queue->Take()) {
        next->Begin();
        queue->ahead += next->Bytes();
      }
    });
    --waiting;
  }
}

void TextureMemory::TakeFinished() {
  std::size_t handed = 0;
  for (const StreamedTexture* texture : std::vector(_coming)) {
    if (handed > bytesOfFrame) break;
    if (!texture->_coming || !texture->_coming->IsDone()) continue;
    handed += texture->_coming->Bytes();
    texture->Arrive();
  }
  std::erase_if(_coming, [](const StreamedTexture* texture) { return !texture->_coming; });
  std::size_t ahead = 0;
  for (const StreamedTexture* texture : _coming) ahead += texture->_coming->Bytes();
  _queue->ahead = ahead;
  std::erase_if(_abandoned, [](const auto& job) { return job->IsDone() && (job->Discard(), true); });
}

void TextureMemory::BeginFrame() {
  if (!std::exchange(_isFrameMissing, false)) _missingSince.reset();
}

// Nothing of it is shown until all is there. Drawn meanwhile, it would only take the time of those who unpack.
bool TextureMemory::GiveUpFrame() {
  if (_patience == 0 || _keeping > 0) return false;
  if (_isFrameMissing) return true;
  if (!_missingSince) _missingSince = _now;
  return _isFrameMissing = _now <= *_missingSince + longestMissing;
}

// --- going ---

void TextureMemory::Hold(const StreamedTexture& texture) {
  _inUse += texture._copy.bytes;
  _held.push_back(&texture);
}

void TextureMemory::Release(const StreamedTexture& texture) {
  _inUse -= texture._copy.bytes;
  std::erase(_held, &texture);
}

void TextureMemory::Forget(const StreamedTexture& texture) { std::erase(_coming, &texture); }

void TextureMemory::Abandon(std::shared_ptr<TextureJob> job) { _abandoned.push_back(std::move(job)); }

// The fuller it is, the sooner a texture goes that nobody draws.
bool TextureMemory::IsOver(const StreamedTexture& texture) const {
  double left = std::max(0.0, 1 - static_cast<double>(_inUse) / static_cast<double>(budget));
  if (left > 0 && texture._keptIn == _scene) return false;
  return texture._copy.usedAt < _now - std::max(leastPatience, mostPatience * left * left * left);
}

void TextureMemory::TakeBackUnused() {
  if (_context != ContextNumber()) {  // the old one took all with it
    _context = ContextNumber();
    for (const StreamedTexture* texture : std::vector(_held))
      if (!texture->IsThere()) texture->TakeBack();
  }
  auto oldest = [this] {
    const StreamedTexture* found = nullptr;
    for (const StreamedTexture* texture : _held)
      if (IsOver(*texture) && (!found || texture->_copy.usedAt < found->_copy.usedAt)) found = texture;
    return found;
  };
  while (const StreamedTexture* texture = oldest()) {
    texture->TakeBack();
    texture->_wanted = StreamedTexture::unwanted;  // it may be needed smaller next time
  }
}

}  // namespace engine
