#pragma once
// What textures take on the graphics processor. They come through jobs on other threads, a few each frame, and go when
// nothing has drawn them for a while: the budget decides when.

#include <memory>
#include <optional>
#include <vector>

#include "base/worker.h"

namespace engine {

class StreamedTexture;
class TextureJob;

class TextureMemory {
 public:
  static constexpr std::size_t mebibyte = 1 << 20;
  static TextureMemory& Get();

  std::size_t budget = 256 * mebibyte;

  // Drawing waits for a texture that isn't there, so that nobody sees a hole. One that is there, but has half the size
  // it should have, is drawn until the larger one has come. While one of these lives, it is otherwise:
  class Counted {
   protected:
    explicit Counted(int& count) : _count(count) { ++_count; }
    ~Counted() { --_count; }
    Counted(const Counted&) = delete;
    int& _count;
  };
  struct Cover : Counted {  // what is new is hidden yet: what is missing is left out
    Cover() : Counted(Get()._covers) {}
  };
  struct Keeping : Counted {  // what is drawn is kept: all has to be there, as large as wanted
    Keeping() : Counted(Get()._keeping) {}
  };
  struct Patience : Counted {  // a frame may go unshown while something is missing, so nothing waits
    Patience() : Counted(Get()._patience) { Get().BeginFrame(); }
  };
  bool GiveUpFrame();  // false: it has to be drawn, so its pictures are waited for
  bool IsFrameMissing() const { return _isFrameMissing; }

  void Advance(double seconds);  // once a frame
  void BeginScene() { ++_scene; }  // what was kept for the one before may go
  bool IsFetching() const { return !_coming.empty(); }
  std::size_t InUse() const { return _inUse; }

  double Now() const { return _now; }
  bool MayLeaveOut() const { return _covers > 0 && _keeping == 0; }
  bool MayBeSmaller() const { return _keeping == 0; }

 private:
  friend class StreamedTexture;
  struct Queue;
  TextureMemory();
  void Fetch(const StreamedTexture& texture, std::shared_ptr<TextureJob> job);
  void Hold(const StreamedTexture& texture);
  void Release(const StreamedTexture& texture);  // its copy is gone
  void Forget(const StreamedTexture& texture);  // so is the texture itself
  void Abandon(std::shared_ptr<TextureJob> job);  // it has begun, and nobody wants it any more
  void BeginFrame();
  void StartJobs();
  void TakeFinished();
  bool IsOver(const StreamedTexture& texture) const;
  void TakeBackUnused();

  int _covers = 0, _keeping = 0, _patience = 0;
  bool _isFrameMissing = false;
  std::optional<double> _missingSince;  // the screen got no new picture
  double _now = 0;
  int _scene = 0;
  std::size_t _inUse = 0;
  unsigned _context = 0;
  std::vector<const StreamedTexture*> _held, _coming;
  std::shared_ptr<Queue> _queue;
  std::vector<base::Job<std::monostate>> _jobs;
  std::vector<std::shared_ptr<TextureJob>> _abandoned;
};

}  // namespace engine
