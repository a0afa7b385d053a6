#pragma once
// The program's window and its drawing context. Without a display, SDL_VIDEODRIVER=offscreen makes one in memory.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/event.h"
#include "engine/graphics/image.h"
#include "engine/graphics/texture.h"

union SDL_Event;
struct SDL_Window;

namespace engine {

enum class ScreenMode { FullScreen, Borderless, Maximized, Windowed };

struct Resolution {
  int width = 0, height = 0;
  int hertz = 0;
  bool operator==(const Resolution&) const = default;
};

// Where a window stands that fills no screen, in points: the corner of its frame and the size of what lies in it.
struct WindowPlace {
  int x = 0, y = 0, width = 0, height = 0;
  bool isMaximized = false;
  FIELDS(WindowPlace, x, y, width, height, isMaximized)
};

class Window {
 public:
  // None, after a log line, where there is no display or no OpenGL ES 3.
  static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
  // Has a size and nothing else: where only places are measured, starting a driver would take most of the time.
  static std::unique_ptr<Window> OpenUndrawn(int width, int height);
  ~Window();
  Window(const Window&) = delete;

  base::Event<const SDL_Event&> onEvent;  // raised by `Poll`, for those who turn them into input
  void Poll();
  void Present();                         // shows what was drawn

  Vec2 Size() const;                      // in pixels
  void SetSize(int width, int height);    // in points
  float PixelsPerPoint() const;           // pointer events come in points
  float DotsPerInch() const;

  void SetIcon(const Image& icon);
  // The one before is kept while the window is maximized or fills the screen.
  std::optional<WindowPlace> Place();
  void SetPlace(const WindowPlace& place);  // or as much of it as the screens still show
  void FillMostOfScreen();

  void SetMode(ScreenMode mode, std::optional<Resolution> resolution = {});  // a full screen without has its own
  ScreenMode Mode() const;
  std::vector<Resolution> Resolutions() const;
  Resolution Screen() const;
  void SetVSync(bool on);
  bool HasVSync() const;

  void RenewContext();  // everything in the old one is lost and made again when next drawn
  Image Screenshot() const;

 private:
  explicit Window(bool isDrawn) : _isDrawn(isDrawn) {}
  bool Make(const std::string& title, int width, int height);
  bool MakeContext();
  void DropContext();
  void NotePlace();
  void Resize(int width, int height);  // within its screen

  SDL_Window* _window = nullptr;
  void* _context = nullptr;
  bool _isDrawn;
  bool _hasVSync = true;
  std::optional<WindowPlace> _place;
};

}  // namespace engine
