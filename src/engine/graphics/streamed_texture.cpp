/*
 * A texture that loads its picture in the background, at the level wanted now, where a lower level
 * is a larger picture. Handle() asks Fetch() to start or keep a TextureJob in `_coming`, and
 * Arrive() turns the job into `_copy`, the texture in use. TextureMemory is told of each fetch,
 * arrival and release.
 */
#include "engine/graphics/streamed_texture.h"

#include <GLES3/gl3.h>

#include <bit>

#include "engine/graphics/context.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/texture_job.h"
#include "engine/graphics/texture_memory.h"

namespace engine {
namespace {

TextureOptions WithCopies(TextureOptions options, int smallest) {
  options.smallCopies = smallest > 0;
  return options;
}

}  // namespace

// The base gets its own copy of `source` before the member moves it away. `_smallest` is limited
// to the level where one pixel is left: 10 for 1024 by 512.
StreamedTexture::StreamedTexture(std::string name, int width, int height, ImageSource source, int smallest,
                                 TextureOptions options)
    : Texture(
          std::move(name), width, height, [source] { return source(whole); }, WithCopies(options, smallest)),
      _source(std::move(source)),
      _smallest(std::min(smallest,
                         static_cast<int>(std::bit_width(static_cast<unsigned>(std::max({width, height, 1})))) - 1)) {}

StreamedTexture::~StreamedTexture() {
  LetGo();
  TakeBack();
  TextureMemory::Get().Forget(*this);
}

// A copy from an earlier drawing context doesn't count.
bool StreamedTexture::IsThere() const { return _copy.context != 0 && _copy.context == ContextNumber(); }

bool StreamedTexture::Fetch() const {
  if (ContextNumber() == 0) return true;
  int level = LevelToFetch();
  if (IsThere()) _copy.usedAt = TextureMemory::Get().Now();
  if (IsThere() && _copy.level <= level) return true;
  // A job for this level or a larger picture is worth waiting for; a smaller one is replaced.
  if (_coming && _coming->First() <= level) return false;
  LetGo();
  _coming = std::make_shared<TextureJob>(_source, level, _smallest, Options());
  TextureMemory::Get().Fetch(*this, _coming);
  return false;
}

void StreamedTexture::KeepInScene() const { _keptIn = TextureMemory::Get()._scene; }

unsigned StreamedTexture::Handle() const {
  if (ContextNumber() == 0) return 0;
  const TextureMemory& memory = TextureMemory::Get();
  // Waits for the job only if the texture may not be left out and the present copy is too small.
  if (!Fetch() && !memory.MayLeaveOut() && !IsLargeEnough()) Arrive();
  if (!IsThere()) return 0;
  _copy.usedAt = memory.Now();
  return _copy.handle;
}

// For some frames half the size will do, until the larger one has come.
bool StreamedTexture::IsLargeEnough() const {
  int tolerated = TextureMemory::Get().MayBeSmaller() ? 1 : 0;
  return IsThere() && _copy.level <= LevelToFetch() + tolerated;
}

void StreamedTexture::Arrive() const {
  if (!_coming->IsDone()) ++Count().waits;
  _coming->Finish();
  std::shared_ptr<TextureJob> job = std::exchange(_coming, nullptr);
  // The old copy goes only now, so it could be drawn while the new one was coming.
  TakeBack();
  _copy = {.handle = job->Take(),
           .context = ContextNumber(),
           .level = job->First(),
           .bytes = job->Bytes(),
           .usedAt = TextureMemory::Get().Now()};
  TextureMemory::Get().Hold(*this);
}

void StreamedTexture::LetGo() const {
  // A job that can't be cancelled any more is handed over to TextureMemory.
  if (_coming && !_coming->Cancel()) TextureMemory::Get().Abandon(std::move(_coming));
  _coming = nullptr;
}

void StreamedTexture::TakeBack() const {
  if (_copy.context == 0) return;
  // If the context has changed, the old handle may name another texture by now, so it isn't
  // deleted.
  if (IsThere()) glDeleteTextures(1, &_copy.handle);
  TextureMemory::Get().Release(*this);
  _copy = {};
}

}  // namespace engine
