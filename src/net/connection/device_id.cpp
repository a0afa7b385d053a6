/*
 * Returns the platform's identifier if there is one, else a random id that is made on first need,
 * stored and read back on later calls.
 */
#include "net/connection/device_id.h"

#include <random>

#include "base/storage.h"

namespace net {
namespace {

constexpr std::string_view storedKey = "Quenvale.DeviceId";

// A random UUID (version 4) without its hyphens.
std::string MakeId() {
  std::random_device random;
  std::string id;
  while (id.size() < 32) id += "0123456789abcdef"[random() & 15];
  // The thirteenth digit of a UUID tells its version.
  id[12] = '4';
  // The variant takes the top two bits, 10, which leaves 8, 9, a or b.
  id[16] = "89ab"[random() & 3];
  return id;
}

}  // namespace

std::string DeviceId(base::Storage& settings, std::string_view platformId) {
  if (!platformId.empty() && platformId != "n/a") return std::string(platformId);
  if (settings.Text(storedKey).empty()) {
    settings.SetText(storedKey, MakeId());
    settings.Flush();
  }
  return settings.Text(storedKey);
}

}  // namespace net
