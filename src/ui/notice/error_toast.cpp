/*
 * Shows a short message through one shared toast, which is loaded on first need and outlives scene
 * changes, unless a scene brings its own. ShowMessage makes sure that there is one and hands over
 * to Show, which fills in the texts and restarts Fade, the sequence that holds the message and
 * lets it vanish. Created settles which toast keeps the shared place before it takes on its look.
 */
#include "ui/notice/error_toast.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace ui {

void ErrorToast::ShowMessage(std::string_view title, std::string_view message, bool errorSound) {
  if (message.empty()) return;
  if (!_instance) CreateOverlay();
  // Asked again, because without its template CreateOverlay leaves no toast behind.
  if (_instance) _instance->Show(message, title, errorSound);
}

void ErrorToast::Hide() {
  if (!_instance) return;
  // Stopped first: a running fade would set the opacity again in the next frame.
  _instance->_showing.Stop();
  SetAlpha(_instance->canvasGroup, 0);
}

void ErrorToast::CreateOverlay() {
  auto overlay = engine::Load<engine::Template>(ResourcePath);
  if (!overlay) return base::LogWarning("The toast \"ErrorToast\" is missing: its message is dropped.");
  engine::Object* root = Spawn(overlay);
  root->Rename("ErrorToastOverlay");
  root->SurviveScenes();
  // Marks it as one that a scene's own toast may replace.
  if (auto* toast = root->InChildren<ErrorToast>(engine::Inactive::Include)) toast->_autoCreated = true;
}

void ErrorToast::Created() {
  if (!TakePlace()) return Destroy(object());
  AdoptView();
  if (!canvasGroup) return;
  canvasGroup->alpha = 0;
  canvasGroup->blocksPointer = false;
  canvasGroup->isInteractable = false;
}

// The toast of a scene takes the place of the one that was made; any other second one leaves.
bool ErrorToast::TakePlace() {
  if (_instance && !_instance->_autoCreated) return false;
  if (_instance) {
    // Only a toast made by CreateOverlay gets here, so the topmost object is its own overlay, and
    // the whole of it goes.
    engine::Object* root = &_instance->object();
    while (root->Parent()) root = root->Parent();
    Destroy(root);
  }
  _instance = this;
  return true;
}

void ErrorToast::AdoptView() {
  auto panel = engine::Load<engine::Template>(ErrorToastView::ResourcePath);
  if (!panel) return;
  // Before the view is spawned, as that becomes a child too and would be switched off with the old
  // ones.
  for (engine::Object* child : object().Children()) child->SetActive(false);
  if (auto* background = object().Get<engine::Graphic>()) background->SetEnabled(false);
  engine::Object* view = Spawn(panel, object());
  view->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  view->transform().SetPivot({0.5f, 0.5f});
  view->transform().SetAnchoredPosition({});
  _view = view->InChildren<ErrorToastView>(engine::Inactive::Include);
  if (_view) messageText = _view->messageText;
}

void ErrorToast::Show(std::string_view message, std::string_view title, bool errorSound) {
  if (errorSound) SoundManager::Sfx(engine::ActiveScene() == "Game" ? &Sounds::actionInvalid : &Sounds::uiError);
  SetText(messageText, message);
  if (_view) {
    SetActive(_view->titleText, !title.empty());
    SetText(_view->titleText, base::Upper(title));
  }
  // A new message cuts off the one still showing and gets its full time.
  _showing.Restart(*this, Fade());
}

engine::Sequence ErrorToast::Fade() {
  SetAlpha(canvasGroup, 1);
  // Time under a black screen doesn't count, so a message sent during a scene change can still be
  // read afterwards.
  for (float seen = 0; seen < holdDuration; co_await engine::NextFrame())
    if (!SceneTransition::IsBlack()) seen += engine::Time().delta;
  for (float elapsed = 0; elapsed < fadeDuration; co_await engine::NextFrame()) {
    elapsed += engine::Time().delta;
    // The last step may overshoot: 0.52 s of 0.5 would give -0.04. With a duration of 0 the loop
    // is skipped, and so is the division.
    SetAlpha(canvasGroup, std::max(0.0f, 1 - elapsed / fadeDuration));
  }
  SetAlpha(canvasGroup, 0);
}

}  // namespace ui
