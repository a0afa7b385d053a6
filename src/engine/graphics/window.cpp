#include "engine/graphics/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include "base/log.h"
#include "engine/graphics/context.h"
#include "engine/graphics/render_texture.h"

namespace engine {
namespace {

constexpr GLenum contextLost = 0x0507;  // GL_CONTEXT_LOST, of later versions

Resolution FromSdl(const SDL_DisplayMode& mode) { return {mode.w, mode.h, mode.refresh_rate}; }

}  // namespace

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
  std::unique_ptr<Window> window(new Window);
  SDL_SetMainReady();
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    base::LogError(std::string("no display: ") + SDL_GetError());
    return nullptr;
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  auto flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window->_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (!window->_window || !window->MakeContext()) {
    base::LogError(std::string("no window: ") + SDL_GetError());
    return nullptr;
  }
  return window;
}

Window::~Window() {
  if (_context) {
    ContextGone();
    SDL_GL_DeleteContext(_context);
  }
  if (_window) SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::MakeContext() {
  _context = SDL_GL_CreateContext(_window);
  if (!_context) return false;
  ContextMade();
  SetVSync(_hasVSync);
  return true;
}

void Window::RenewContext() {
  ContextGone();
  SDL_GL_DeleteContext(_context);
  if (!MakeContext()) base::LogError(std::string("the drawing context is lost: ") + SDL_GetError());
}

void Window::Poll() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_RENDER_DEVICE_RESET) ContextMade();  // Android made a new one by itself
    onEvent.Raise(event);
  }
}

void Window::Present() {
  SDL_GL_SwapWindow(_window);
  if (!_context || glGetError() == contextLost) RenewContext();
}

Vec2 Window::Size() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(_window, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

float Window::PixelsPerPoint() const {
  int width = 0, height = 0;
  SDL_GetWindowSize(_window, &width, &height);
  return width > 0 ? Size().x / static_cast<float>(width) : 1;
}

float Window::DotsPerInch() const {
  float diagonal = 0;
  return SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &diagonal, nullptr, nullptr) == 0 ? diagonal : 96;
}

void Window::SetMode(ScreenMode mode, std::optional<Resolution> resolution) {
  SDL_SetWindowFullscreen(_window, 0);
  if (resolution && mode == ScreenMode::FullScreen) {
    SDL_DisplayMode wanted{.w = resolution->width, .h = resolution->height, .refresh_rate = resolution->hertz}, closest;
    if (SDL_GetClosestDisplayMode(SDL_GetWindowDisplayIndex(_window), &wanted, &closest)) SDL_SetWindowDisplayMode(_window, &closest);
  }
  if (resolution && mode == ScreenMode::Windowed) SDL_SetWindowSize(_window, resolution->width, resolution->height);
  if (mode == ScreenMode::FullScreen) SDL_SetWindowFullscreen(_window, SDL_WINDOW_FULLSCREEN);
  if (mode == ScreenMode::Borderless) SDL_SetWindowFullscreen(_window, SDL_WINDOW_FULLSCREEN_DESKTOP);
  if (mode == ScreenMode::Maximized) SDL_MaximizeWindow(_window);
}

ScreenMode Window::Mode() const {
  Uint32 flags = SDL_GetWindowFlags(_window);
  if ((flags & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN_DESKTOP) return ScreenMode::Borderless;
  if (flags & SDL_WINDOW_FULLSCREEN) return ScreenMode::FullScreen;
  return flags & SDL_WINDOW_MAXIMIZED ? ScreenMode::Maximized : ScreenMode::Windowed;
}

std::vector<Resolution> Window::Resolutions() const {
  std::vector<Resolution> all;
  int display = SDL_GetWindowDisplayIndex(_window);
  for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i) {
    SDL_DisplayMode mode;
    if (SDL_GetDisplayMode(display, i, &mode) == 0) all.push_back(FromSdl(mode));
  }
  return all;
}

Resolution Window::Screen() const {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window), &mode);
  return FromSdl(mode);
}

void Window::SetVSync(bool on) {
  _hasVSync = on;
  SDL_GL_SetSwapInterval(on ? 1 : 0);
}

bool Window::HasVSync() const { return _hasVSync; }

Image Window::Screenshot() const { return ReadWindow(static_cast<int>(Size().x), static_cast<int>(Size().y)); }

}  // namespace engine

// For the leak checker: drivers keep what they allocated, and are unloaded before it looks.
extern "C" const char* __lsan_default_suppressions() { return "leak:<unknown module>\nleak:gconv-modules.cache"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
