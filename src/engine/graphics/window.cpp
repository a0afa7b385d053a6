/*
 * Opens a window through SDL, with an OpenGL ES context if it is to be drawn on, and keeps both
 * going through changes of size, mode and context. `Open` and `OpenUndrawn` start the video system
 * and end in `Make`, which goes on to `MakeContext` for a drawn window. From then on `Poll` hands
 * on events and notes the place, and `Present` shows the picture and renews a lost context. Places
 * are reckoned from the corner of the frame, while SDL's own positions are those of the content
 * inside it.
 */
#include "engine/graphics/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "engine/graphics/context.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/side_context.h"

namespace engine {
namespace {

constexpr GLenum contextLost = 0x0507;  // GL_CONTEXT_LOST, of later versions

// The driver's name is null until the video system has started; that counts as a real screen.
bool IsInMemory() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && driver == std::string_view("offscreen");
}

Resolution FromSdl(const SDL_DisplayMode& mode) { return {mode.w, mode.h, mode.refresh_rate}; }

// As a screen changes its resolution, SDL shrinks the desktop to that if all other screens lie within. This one then
// lies outside if it stands beside them, for which X11 ends the program and leaves the screen dark.
bool CanShow(const Resolution& wanted, int display) {
  SDL_DisplayMode desktop{};
  SDL_GetDesktopDisplayMode(display, &desktop);
  // With one screen nothing else can be cut off, and the desktop's own resolution changes nothing.
  if (SDL_GetNumVideoDisplays() < 2 || wanted == FromSdl(desktop)) return true;
  SDL_Rect place{};
  SDL_GetDisplayBounds(display, &place);
  // A screen at the origin keeps its corner inside the desktop however far that shrinks.
  bool isSafe = place.x == 0 && place.y == 0;
  for (int other = 0; other < SDL_GetNumVideoDisplays(); ++other) {
    if (other == display) continue;
    SDL_GetDisplayBounds(other, &place);
    // One other screen that reaches past this size is enough to keep the desktop large. With this
    // screen at x = 1920 and the other at 0, both 1920 wide, 0 + 1920 > 1920 is false, so only the
    // desktop's resolution is allowed.
    isSafe |= place.x + place.w > desktop.w || place.y + place.h > desktop.h;
  }
  // As nothing larger than the desktop passes, a screen that reaches past the desktop's size also
  // reaches past the wanted one.
  return isSafe && wanted.width <= desktop.w && wanted.height <= desktop.h;
}

// Of a screen, without task bars; smaller by the title bar above a window.
SDL_Rect FreePart(int display) {
  constexpr int titleBar = 40;
  SDL_Rect free{};
  SDL_GetDisplayUsableBounds(display, &free);
  free.h -= titleBar;
  return free;
}

// SDL reckons with the frame around a window as soon as it knows it, which may be after the start. The corner of the
// frame is the same at any time.
SDL_Point KnownFrame(SDL_Window* window) {
  SDL_Point corner{};
  // SDL gives top before left, hence y before x. Where it knows no frame, both are 0 and the
  // frame's corner is that of the content.
  SDL_GetWindowBordersSize(window, &corner.y, &corner.x, nullptr, nullptr);
  return corner;
}

SDL_Point FrameCorner(SDL_Window* window) {
  SDL_Point at{}, frame = KnownFrame(window);
  SDL_GetWindowPosition(window, &at.x, &at.y);
  // Content at (108, 130) in a frame 8 wide at the left and 30 high at the top gives (100, 100);
  // `MoveFrame` adds the same amounts again.
  return {at.x - frame.x, at.y - frame.y};
}

void MoveFrame(SDL_Window* window, int x, int y) {
  SDL_Point frame = KnownFrame(window);
  SDL_SetWindowPosition(window, x + frame.x, y + frame.y);
}

}  // namespace

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
  std::unique_ptr<Window> window(new Window(true));
  SDL_SetMainReady();
  // The hints come before the video system starts, as SDL reads some of them only then.
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the window to the front counts
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    base::LogError(std::string("no display: ") + SDL_GetError());
    return nullptr;
  }
  // Attributes need a started video system and count for windows made afterwards, so they stand
  // between the start and `Make`.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  return window->Make(title, width, height) ? std::move(window) : nullptr;
}

std::unique_ptr<Window> Window::OpenUndrawn(int width, int height) {
  SDL_SetMainReady();
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return nullptr;
  std::unique_ptr<Window> window(new Window(false));
  return window->Make("", width, height) ? std::move(window) : nullptr;
}

// On failure a window without its context may remain in `_window`; the destructor frees it.
// `SetSize` calls this again on the same object, so it relies only on `_isDrawn` and its
// arguments.
bool Window::Make(const std::string& title, int width, int height) {
  Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (_isDrawn) flags |= SDL_WINDOW_OPENGL;
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (_window && (!_isDrawn || MakeContext())) return true;
  base::LogError(std::string("no window: ") + SDL_GetError());
  return false;
}

// From the inside out: the context needs the window, and the window needs the video system.
Window::~Window() {
  if (_context) DropContext();
  if (_window) SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// The new context is current as soon as it is created, which the calls after it rely on. The swap
// interval is set again because a new context doesn't take it over from the old one.
bool Window::MakeContext() {
  _context = SDL_GL_CreateContext(_window);
  if (!_context) return false;
  ContextMade();
  OpenSideContext();
  SetVSync(_hasVSync);
  return true;
}

void Window::DropContext() {
  CloseSideContext();
  ContextGone();
  // Emptied here, so that neither the destructor nor `SetSize` drops it twice if no new one can be
  // made.
  SDL_GL_DeleteContext(std::exchange(_context, nullptr));
}

void Window::RenewContext() {
  DropContext();
  if (!MakeContext()) base::LogError(std::string("the drawing context is lost: ") + SDL_GetError());
}

void Window::Poll() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_RENDER_DEVICE_RESET) {  // Android made a new one by itself
      // The new context already stands behind the same `_context`, so nothing is deleted or
      // created here; only the side context and the users of the main one start afresh.
      CloseSideContext();
      ContextMade();
      OpenSideContext();
    }
    // Noted before the handlers run, and at each window event, because the windowed corner and
    // size can't be asked for once the window is maximized.
    if (event.type == SDL_WINDOWEVENT) NotePlace();
    onEvent.Raise(event);
  }
}

void Window::Present() {
  glFlush();  // a window in memory is never swapped: its frames would queue up without end
  SDL_GL_SwapWindow(_window);
  // Where an earlier renewal failed, `_context` is null and the next call tries again.
  if (!_context || glGetError() == contextLost) RenewContext();
}

Vec2 Window::Size() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(_window, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

// What a window in memory draws on keeps its size, so another one takes its place.
void Window::SetSize(int width, int height) {
  if (!IsInMemory()) return SDL_SetWindowSize(_window, width, height);
  // The context goes before the window it was made for. `Make` then creates both anew, so a kept
  // `SDL_Window` pointer is no longer valid, and the title is empty.
  if (_context) DropContext();
  SDL_DestroyWindow(_window);
  Make("", width, height);
}

float Window::PixelsPerPoint() const {
  int width = 0, height = 0;
  SDL_GetWindowSize(_window, &width, &height);
  // A window 800 points wide with 1600 pixels gives 2. A width of 0 gives 1 instead of a division
  // by zero.
  return width > 0 ? Size().x / static_cast<float>(width) : 1;
}

float Window::DotsPerInch() const {
  float diagonal = 0;
  return SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &diagonal, nullptr, nullptr) == 0 ? diagonal : 96;
}

// --- its place --------------------------------------------------------------------------------------------------

std::optional<WindowPlace> Window::Place() {
  NotePlace();
  return _place;
}

// A plain window overwrites the whole place and so clears `isMaximized`. A maximized one only sets
// that flag on the last plain place, and a minimized or screen-filling one changes nothing. Until
// the window was once seen plain, there is no place.
void Window::NotePlace() {
  ScreenMode mode = Mode();
  if (mode == ScreenMode::Windowed && !(SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED)) {
    SDL_Point corner = FrameCorner(_window);
    WindowPlace place{.x = corner.x, .y = corner.y};
    SDL_GetWindowSize(_window, &place.width, &place.height);
    _place = place;
  } else if (_place && mode == ScreenMode::Maximized) {
    _place->isMaximized = true;
  }
}

void Window::SetPlace(const WindowPlace& place) {
  // The middle decides which screen the window belongs to, so one that hangs slightly over an edge
  // stays where most of it was. If no screen holds it, the window isn't moved there, only resized.
  const SDL_Point middle{place.x + place.width / 2, place.y + place.height / 2};
  for (int display = 0; display < SDL_GetNumVideoDisplays(); ++display) {
    SDL_Rect free = FreePart(display);
    if (!SDL_PointInRect(&middle, &free)) continue;
    // This keeps the upper left corner on the screen; `Resize` sees to the right and lower edges.
    // It has to come first, as `Resize` measures the screen on which the window then stands.
    MoveFrame(_window, std::max(place.x, free.x), std::max(place.y, free.y));
    break;
  }
  Resize(place.width, place.height);
  // Last, so that the size set before is the one to which the window returns.
  if (place.isMaximized) SDL_MaximizeWindow(_window);
}

void Window::FillMostOfScreen() {
  constexpr float share = 0.85f;
  SDL_Rect free = FreePart(SDL_GetWindowDisplayIndex(_window));
  // A free part of 1920 by 1000 gives 1632 by 850.
  Resize(static_cast<int>(static_cast<float>(free.w) * share), static_cast<int>(static_cast<float>(free.h) * share));
  SDL_SetWindowPosition(_window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

void Window::Resize(int width, int height) {
  SDL_Rect free = FreePart(SDL_GetWindowDisplayIndex(_window));
  SDL_Point corner = FrameCorner(_window);
  width = std::min(width, free.w);
  height = std::min(height, free.h);
  SDL_SetWindowSize(_window, width, height);
  // The corner moves only as far as the new size demands: at x = 1500 on a free width of 1920, a
  // window 800 wide goes to 1120. As the size was cut to the free part, this limit is never left
  // of or above it.
  MoveFrame(_window, std::min(corner.x, free.x + free.w - width), std::min(corner.y, free.y + free.h - height));
}

void Window::SetIcon(const Image& icon) {
  Image turned = icon;  // their first row is the upper one
  // Rows are copied in reverse, for a height of 32 row 31 to row 0, because `Image` begins with
  // the lowest.
  for (int y = 0; y < icon.height; ++y) std::copy_n(icon.At(0, icon.height - 1 - y), icon.RowSize(), turned.At(0, y));
  // The surface only borrows the pixels, so `turned` has to outlive it. SDL keeps its own copy of
  // the icon, so both can go afterwards.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(turned.pixels.data(), turned.width, turned.height, 32,
                                                            static_cast<int>(turned.RowSize()), SDL_PIXELFORMAT_RGBA32);
  if (surface) SDL_SetWindowIcon(_window, surface);
  SDL_FreeSurface(surface);
}

// --- the screen -------------------------------------------------------------------------------------------------

void Window::SetMode(ScreenMode mode, std::optional<Resolution> resolution) {
  // Full screen ends first, so that the other modes start from an ordinary window and a new
  // display mode is in place before full screen begins again.
  SDL_SetWindowFullscreen(_window, 0);
  if (mode == ScreenMode::FullScreen) {
    int display = SDL_GetWindowDisplayIndex(_window);
    SDL_DisplayMode wanted{}, closest;
    // The desktop's resolution stands in where none is given or `CanShow` refuses it.
    SDL_GetDesktopDisplayMode(display, &wanted);
    if (resolution && CanShow(*resolution, display))
      wanted = {.w = resolution->width, .h = resolution->height, .refresh_rate = resolution->hertz};
    if (SDL_GetClosestDisplayMode(display, &wanted, &closest)) SDL_SetWindowDisplayMode(_window, &closest);
  }
  if (mode == ScreenMode::Windowed) {
    // Restored before the resizing, since the size is meant for a window that isn't maximized.
    SDL_RestoreWindow(_window);
    if (resolution) Resize(resolution->width, resolution->height);
  }
  if (mode == ScreenMode::FullScreen) SDL_SetWindowFullscreen(_window, SDL_WINDOW_FULLSCREEN);
  if (mode == ScreenMode::Borderless) SDL_SetWindowFullscreen(_window, SDL_WINDOW_FULLSCREEN_DESKTOP);
  if (mode == ScreenMode::Maximized) SDL_MaximizeWindow(_window);
}

ScreenMode Window::Mode() const {
  Uint32 flags = SDL_GetWindowFlags(_window);
  // The borderless flag contains the bit of the plain full screen, so it is compared as a whole
  // and first; the other way round it would pass for `FullScreen`.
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
  // Elsewhere the screen keeps its resolution, so there is nothing to refuse. Modes that differ
  // only in hertz stay separate entries.
  if (Mode() == ScreenMode::FullScreen) std::erase_if(all, [&](Resolution one) { return !CanShow(one, display); });
  return all;
}

Resolution Window::Screen() const {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window), &mode);
  return FromSdl(mode);
}

void Window::SetVSync(bool on) {
  // Kept whether or not the driver agrees: `HasVSync` tells what was asked for, and `MakeContext`
  // asks again.
  _hasVSync = on;
  SDL_GL_SetSwapInterval(on ? 1 : 0);
}

bool Window::HasVSync() const { return _hasVSync; }

Image Window::Screenshot() const { return ReadWindow(static_cast<int>(Size().x), static_cast<int>(Size().y)); }

}  // namespace engine

// For the leak checker: drivers keep what they allocated, and are unloaded before it looks.
extern "C" const char* __lsan_default_suppressions() { return "leak:<unknown module>\nleak:gconv-modules.cache"; }
// Stops the checker from listing the suppressions it used.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
