/*
 * Keeps a second EGL context that shares textures with the window's, so that other threads can
 * make room for a texture. OpenSideContext() has to run on the thread where the window's context
 * is current; until then, and after CloseSideContext(), TakeRoomAside() returns an empty room. A
 * mutex guards the context and its number in these three functions.
 */
#include "engine/graphics/side_context.h"

#include <EGL/egl.h>
#include <GLES3/gl3.h>

#include <mutex>
#include <string_view>

#include "engine/graphics/context.h"

namespace engine {
namespace {

struct Shared {
  std::mutex mutex;  // one thread at a time
  EGLDisplay display = EGL_NO_DISPLAY;
  EGLContext context = EGL_NO_CONTEXT;
  unsigned number = 0;  // of the window's
};

Shared& Get() {
  static auto& shared = *new Shared;
  return shared;
}

EGLContext MakeBeside(EGLDisplay display, EGLContext windows) {
  const char* abilities = eglQueryString(display, EGL_EXTENSIONS);
  // TakeRoomAside() makes the context current without a surface, which needs this extension.
  if (!abilities || std::string_view(abilities).find("EGL_KHR_surfaceless_context") == std::string_view::npos)
    return EGL_NO_CONTEXT;
  EGLint id = 0, count = 0;
  EGLConfig config = nullptr;
  eglQueryContext(display, windows, EGL_CONFIG_ID, &id);
  // Asks for the very configuration of the window's context, as contexts that share have to be
  // compatible.
  const EGLint same[] = {EGL_CONFIG_ID, id, EGL_NONE};
  if (!eglChooseConfig(display, same, &config, 1, &count) || count == 0) return EGL_NO_CONTEXT;
  const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
  return eglCreateContext(display, config, windows, version);
}

}  // namespace

void OpenSideContext() {
  EGLDisplay display = eglGetCurrentDisplay();
  EGLContext windows = eglGetCurrentContext();
  if (windows == EGL_NO_CONTEXT) return;  // a system that draws by other means
  Shared& shared = Get();
  std::scoped_lock lock(shared.mutex);
  shared.display = display;
  shared.context = MakeBeside(display, windows);
  shared.number = ContextNumber();
}

void CloseSideContext() {
  Shared& shared = Get();
  std::scoped_lock lock(shared.mutex);
  if (shared.context != EGL_NO_CONTEXT) eglDestroyContext(shared.display, shared.context);
  shared.context = EGL_NO_CONTEXT;
}

TextureRoom TakeRoomAside(const std::vector<Image>& levels, const TextureOptions& options) {
  Shared& shared = Get();
  std::scoped_lock lock(shared.mutex);
  if (shared.context == EGL_NO_CONTEXT) return {};
  eglBindAPI(EGL_OPENGL_ES_API);
  if (!eglMakeCurrent(shared.display, EGL_NO_SURFACE, EGL_NO_SURFACE, shared.context)) return {};
  // The number of the window's context goes along, because the handle means nothing once that
  // context is replaced.
  TextureRoom room{MakeRoom(levels, options), shared.number};
  glBindTexture(GL_TEXTURE_2D, 0);
  glFinish();  // only then others may use it
  // A context can be current on one thread at a time, so it has to be let go before the next
  // thread takes it.
  eglMakeCurrent(shared.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
  return room;
}

}  // namespace engine
