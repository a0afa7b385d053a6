#pragma once
// For benches that measure.

#include <sys/resource.h>
#include <time.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <vector>

#include "base/files.h"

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

// --- what this process takes of the machine's memory ---
// Resident: all that counts as its own, the code of libraries included. Held: what it has filled itself, with the
// textures where the processor draws.

inline double MebibytesOf(std::string_view entry) {
  std::string status = base::ReadFile("/proc/self/status").value_or("");
  std::size_t found = status.find(entry);
  if (found == status.npos) return 0;
  return std::strtod(status.c_str() + found + entry.size(), nullptr) / 1024;
}

// Pages that the system had to give this thread so far: memory that is taken anew all the time shows here.
inline double FreshPages() {
  rusage usage;
  getrusage(RUSAGE_THREAD, &usage);
  return static_cast<double>(usage.ru_minflt);
}

inline double HeldMebibytes() { return MebibytesOf("RssAnon:"); }
inline double ResidentMebibytes() { return MebibytesOf("VmRSS:"); }
inline double PeakResidentMebibytes() { return MebibytesOf("VmHWM:"); }

}  // namespace app
