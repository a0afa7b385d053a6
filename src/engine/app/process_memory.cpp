#include "engine/app/process_memory.h"

#ifdef __linux__
#include <sys/mman.h>
#endif
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <cstdio>
#include <fstream>
#include <string>

namespace engine {

void KeepHeapSmall() {
#ifdef __GLIBC__
  mallopt(M_ARENA_MAX, 1);        // each further one would keep free memory of its own
  constexpr int large = 1 << 17;  // bytes: pictures and the like go back to the system at once
  mallopt(M_MMAP_THRESHOLD, large);
  constexpr int kept = 1 << 24;  // else the heap's end would go and come back all the time
  mallopt(M_TRIM_THRESHOLD, kept);
#endif
}

void GiveBackHeap() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

void GiveBackCode() {
#ifdef __linux__
  struct Part {
    unsigned long from = 0, to = 0;
    char rights[5] = "";
    long written = 0;  // by a debugger, or by an overlay that joins in: the file doesn't have it
  } part;
  std::ifstream parts("/proc/self/smaps");
  for (std::string line; std::getline(parts, line);) {
    Part next;
    long kibibytes = 0;
    if (std::sscanf(line.c_str(), "%lx-%lx %4s", &next.from, &next.to, next.rights) == 3) part = next;
    if (std::sscanf(line.c_str(), "Anonymous: %ld", &kibibytes) == 1) part.written += kibibytes;
    if (std::sscanf(line.c_str(), "Swap: %ld", &kibibytes) == 1) part.written += kibibytes;
    bool isLast = line.starts_with("VmFlags:");
    if (isLast && part.rights == std::string_view("r-xp") && part.written == 0)
      madvise(reinterpret_cast<void*>(part.from), part.to - part.from, MADV_DONTNEED);
  }
#endif
}

}  // namespace engine
