#pragma once
// What this process holds, for benches.

#include <sys/resource.h>
#include <unistd.h>

#include "base/files.h"
#include "base/text.h"

namespace app {

inline double MebibytesInUse() {
  constexpr double mebibyte = 1 << 20;
  std::string pages = base::ReadFile("/proc/self/statm").value_or("0 0");
  return base::ParseNumber<double>(base::Split(pages, " ").at(1)).value_or(0) * static_cast<double>(sysconf(_SC_PAGESIZE)) / mebibyte;
}

inline double PeakMebibytes() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

}  // namespace app
