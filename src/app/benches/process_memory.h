#pragma once
// What this process takes of the machine's memory, for benches.
//
// Held: what it has filled itself, textures included where the processor draws. Resident: with the pages of programs and
// libraries, which the system reads from their files and takes back whenever it likes. Half of those belong to the driver's
// compiler, which devices with a graphics processor don't load.

#include "base/files.h"
#include "base/text.h"

namespace app {

inline double MebibytesOf(std::string_view entry) {
  std::string status = base::ReadFile("/proc/self/status").value_or("");
  std::size_t found = status.find(entry);
  if (found == status.npos) return 0;
  return std::strtod(status.c_str() + found + entry.size(), nullptr) / 1024;
}

inline double HeldMebibytes() { return MebibytesOf("RssAnon:"); }
inline double ResidentMebibytes() { return MebibytesOf("VmRSS:"); }
inline double PeakResidentMebibytes() { return MebibytesOf("VmHWM:"); }

}  // namespace app
