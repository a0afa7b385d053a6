/*
 * Recycles blocks through free lists per thread, one for each 64 bytes of size up to 2048, while
 * larger blocks go straight to the heap. The size picks the list, so GiveFrame must get the one
 * that TakeFrame got.
 */
#include "engine/objects/frame_pool.h"

#include <new>

namespace engine {

#if defined(__SANITIZE_ADDRESS__) || __has_feature(address_sanitizer)

// Checked builds want to see each use of a frame that is gone.
void* TakeFrame(std::size_t size) { return ::operator new(size); }
void GiveFrame(void* frame, std::size_t) { ::operator delete(frame); }

#else

namespace {

constexpr std::size_t step = 64, largest = 2048;
struct Free {
  Free* next;
};
thread_local Free* pool[largest / step];

}  // namespace

void* TakeFrame(std::size_t size) {
  if (size > largest) return ::operator new(size);
  Free*& free = pool[(size - 1) / step];
  // Rounded up to the full class, 100 to 128 for example, so that the block fits whatever later
  // request finds it in its list.
  if (!free) return ::operator new((size + step - 1) / step * step);
  Free* taken = free;
  free = taken->next;
  return taken;
}

void GiveFrame(void* frame, std::size_t size) {
  if (size > largest) return ::operator delete(frame);
  Free*& free = pool[(size - 1) / step];
  free = new (frame) Free{free};
}

#endif

}  // namespace engine
