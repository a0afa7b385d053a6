#include "engine/app/device.h"

#include <SDL.h>

namespace engine {

std::string SystemLanguage() {
  SDL_Locale* preferred = SDL_GetPreferredLocales();
  std::string language = preferred && preferred->language ? preferred->language : "";
  SDL_free(preferred);
  return language;
}

bool OpenAddress(const std::string& address) {
  const char* driver = SDL_GetCurrentVideoDriver();
  bool isSeen = driver && driver != std::string_view("offscreen");  // a test or a picture has nobody to show it to
  return isSeen && address.starts_with("https://") && SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
