#pragma once
// Counts what this thread takes from the heap from now on. Without address checks it sees nothing.

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

class HeapWatch {
 public:
  HeapWatch() {
#if __has_feature(address_sanitizer)
    static const int hooks = __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++_count; },
                                                                       [](const volatile void*) {});
    if (hooks == 0) __builtin_trap();
#endif
  }
  int Allocations() const { return _count - _before; }

 private:
  static inline thread_local int _count = 0;
  int _before = _count;
};
