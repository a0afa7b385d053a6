/*
 * Holds one set of hooks for the whole program; while a hook is unset, its wrapper answers with
 * the French text or with 0 seconds.
 */
#include "content/services.h"

namespace content {

Services& GetServices() {
  static Services services;
  return services;
}

std::string Localized(std::string_view key, std::string_view french) {
  const auto& text = GetServices().text;
  return text ? text(key, french) : std::string(french);
}

float SecondsOf(ClipId clip) {
  const auto& seconds = GetServices().clipSeconds;
  return clip && seconds ? seconds(clip) : 0;
}

}  // namespace content
