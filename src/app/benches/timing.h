#pragma once
// For benches that measure.

#include <sys/resource.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "base/files.h"
#include "base/text.h"

namespace app {

inline constexpr double frame = 1.0 / 60;

template <class Call>
double Milliseconds(Call call) {
  auto before = std::chrono::steady_clock::now();
  call();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - before).count();
}

// Of this thread alone, however busy the machine is.
template <class Call>
double ProcessorMilliseconds(Call call) {
  auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
  };
  double before = now();
  call();
  return now() - before;
}

// Somebody else may use the machine, too: the middle one of several runs counts.
template <class Call>
double Typical(int runs, Call call) {
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) times.push_back(call());
  std::ranges::nth_element(times, times.begin() + runs / 2);
  return times[static_cast<std::size_t>(runs / 2)];
}

// What this process holds, for benches.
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
