/*
 * Runs the layer over a match during a lesson: title, chapter track, pause sign, and the cursor,
 * ripple and key that act out gestures. Create spawns the template and Build takes its view and
 * remembers where title and track stand at rest. Gestures are sequences that the caller awaits,
 * while Late keeps a settled cursor on its place and, on phones, the title below the bar. Screen
 * points pass through ScreenToLocal before they place anything.
 */
#include "features/lessons/hud/lesson_hud.h"

#include "base/log.h"
#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "features/lessons/model/arena_lessons_config_so.h"
#include "ui/notice/free_room.h"
#include "ui/phone/root_space.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

constexpr Vec2 cursorEntry{240, -160};  // from its first target
constexpr float keyMargins = 48, keyPopSeconds = 0.18f, keyPressReach = 0.12f;

// The key grows from 0.6 to full size in keyPopSeconds, then dips to 0.92 around the middle of its
// time as if pressed. Shown for 1 second, it has scale 0.8 at 0.09 and 0.92 at 0.5.
float KeyScaleAt(float time, float seconds) {
  float pop = 0.6f + 0.4f * std::min(1.0f, time / keyPopSeconds);
  return std::abs(time - seconds / 2) < keyPressReach ? pop * 0.92f : pop;
}

}  // namespace

Sequence GlideCursor(Ref<Object> cursor, Vec2 from, Vec2 target, float seconds) {
  // The values are captured by copy because the tween runs on after this function has returned.
  return engine::Tween(seconds, [=](float t) { SetPosition(cursor, from + (target - from) * base::Smoothstep(t)); });
}

// Grows and fades together: from 0.4 to 1.8, the halfway point has scale 1.1 and alpha 0.5. The
// ripple is hidden only if the sequence reaches its end.
Sequence RippleOut(Ref<Graphic> ripple, float firstScale, float lastScale) {
  SetActive(ripple, true);
  co_await engine::Tween(0.45f, [=](float t) {
    SetScale(ripple, std::lerp(firstScale, lastScale, t));
    SetAlpha(ripple, 1 - t);
  });
  SetActive(ripple, false);
}

LessonHud& LessonHud::Create(const ArenaLessonsConfigSO* config) {
  Object& object = engine::World::Current().Create("~LessonHud");
  object.transform().MakeRectangle();
  LessonHud& hud = object.Add<LessonHud>();
  hud.Build(config);
  return hud;
}

void LessonHud::Build(const ArenaLessonsConfigSO* config) {
  auto screen = config ? content::DevicePlatform::Pick(config->hudPrefab, config->hudPrefabMobile) : nullptr;
  Object* root = screen ? engine::Spawn(screen, object()) : nullptr;
  _view = root ? root->Get<LessonHudView>() : nullptr;
  // Without a view the HUD object still exists: Root falls back to it, and the methods that touch
  // the view's parts return early.
  if (!_view) return base::LogError("[ArenaLessons] The lessons configuration has no HUD template.");
  // The resting places are read once, before anything moves. Later shifts are counted from them
  // and so never add up.
  if (_view->track) _trackX = _view->track->transform().AnchoredPosition().x;
  if (_view->titlePlate) _titlePlace = _view->titlePlate->transform().AnchoredPosition();
  if (_view->backButton) WhileAlive(_view->backButton->clicked, [this] { OnBackClicked.Raise(); });
  if (_view->quitButton) WhileAlive(_view->quitButton->clicked, [this] { OnQuitClicked.Raise(); });
}

// --- where the lesson stands ------------------------------------------------------------------------------------

void LessonHud::SetTitle(std::string_view text) {
  if (_view) SetText(_view->titleText, text);
}

void LessonHud::SetQuitVisible(bool isVisible) {
  if (_view) SetActive(_view->quitButton, isVisible);
}

void LessonHud::MakeRoom(bool isNeeded) {
  if (!_view) return;
  SetActive(_view->titlePlate, !isNeeded);
  SetActive(_view->track, !isNeeded);
}

void LessonHud::StandBeside(engine::Part pawns) {
  constexpr float gap = 16;
  ui::RootSpace screen(Root());
  auto column = screen.ChildrenRect(pawns), track = screen.RectOf(_view ? _view->track : nullptr);
  if (!column || !track) return;
  float ratio = screen.ToParent(*_view->track).x;
  // Where the track would stand unshifted, in root units. Judged from its shifted place, it would
  // seem clear of the column and jump back at the next call. With a rest at 20, a current 60,
  // ratio 1 and a left edge at 130, the usual edge is 90.
  float usual = track->x - (_view->track->transform().AnchoredPosition().x - _trackX) / ratio;
  bool isReached = column->y < track->Top() + gap && usual < column->Right();
  // With a column ending at 110 and a usual edge of 90, the shift is 110 + 16 - 90 = 36. A track
  // that is not reached returns to _trackX.
  ui::SetX(_view->track, _trackX + (isReached ? (column->Right() + gap - usual) * ratio : 0));
}

// On phones the title lies below the match's bar, which makes way for the banner of a search.
void LessonHud::StayBelowBar() {
  // Each step starts from the last offset, so _lowered must last between frames. Late has checked
  // _view and titlePlate before this.
  _lowered = ui::FreeRoom::Towards(_lowered, ui::FreeRoom::TakenByBanners(*_view->titlePlate->Parent()));
  SetPosition(_view->titlePlate, _titlePlace - Vec2{0, _lowered});
}

void LessonHud::SetPaused(bool isPaused) {
  if (_view) SetActive(_view->pause, isPaused);
}

void LessonHud::SetChapters(std::span<const std::string> titles) {
  if (!_view || !_view->track || !_view->chapterTemplate) return;
  for (Ref<LessonChapterRowView> row : std::exchange(_rows, {})) engine::Destroy(row);
  SetSize(_view->track, {_view->chapterRowWidth, _view->chapterRowHeight * static_cast<float>(titles.size())});
  for (const std::string& title : titles) {
    auto* row = engine::Clone(_view->chapterTemplate, _view->track, "Chapter")->Get<LessonChapterRowView>();
    engine::SetActive(row, true);
    // The count of rows so far is the index of the new one: at a row height of 28 the third lies
    // at -56. Its number is read after the push, so it starts at 1.
    engine::SetPosition(row, {0, -_view->chapterRowHeight * static_cast<float>(_rows.size())});
    _rows.push_back(row);
    SetText(row->number, std::to_string(_rows.size()));
    SetText(row->label, title);
  }
}

// Rows before index look done, the one at index current, the rest still to come. An index of -1
// marks none, and one equal to the row count marks all as done.
void LessonHud::SetChapter(int index) {
  for (int i = 0; Ref<LessonChapterRowView> row : _rows) {
    SetColor(row->box, i < index ? Gold : i == index ? GoldText : SegOff);
    SetColor(row->label, i < index ? Muted : i == index ? GoldText : Dim);
    SetColor(row->number, i <= index ? SegOff : Muted);
    ++i;
  }
}

// --- gestures ---------------------------------------------------------------------------------------------------

Vec2 LessonHud::ScreenToLocal(Vec2 screen) const {
  // The engine's point is moved by half the root's size, so its (0, 0) becomes (400, 300) in a
  // root of 800 by 600. A point that cannot be converted lands there too.
  return engine::ScreenToLocal(Root(), screen).value_or(Vec2{}) + Root().transform().Size() / 2;
}

Sequence LessonHud::MoveCursor(Place place, float duration) {
  Ref<Object> cursor = _view ? _view->cursor : nullptr;
  // Cleared first, or Late would pull the cursor to its old place during the glide. The new place
  // is asked once for the glide, and again in each Late after it.
  _cursorTarget = nullptr;
  if (!cursor) co_return;
  Vec2 target = ScreenToLocal(place());
  // A visible cursor sets out from where it is, a hidden one from beside its target: for (500,
  // 400) it enters at (740, 240).
  Vec2 from = cursor->IsActiveSelf() ? cursor->transform().AnchoredPosition() : target + cursorEntry;
  cursor->SetActive(true);
  co_await GlideCursor(cursor, from, target, duration);
  _cursorTarget = std::move(place);
}

void LessonHud::Late() {
  if (_view && _cursorTarget) SetPosition(_view->cursor, ScreenToLocal(_cursorTarget()));
  if (_view && _view->titlePlate && engine::IsPhone()) StayBelowBar();
}

void LessonHud::Ripple() {
  if (!_view || !_view->ripple || !_view->cursor) return;
  SetPosition(_view->ripple, _view->cursor->transform().AnchoredPosition());
  ui::SoundManager::Sfx(&ui::Sounds::lessonFakeClick);
  _ripple.Restart(*this, RippleOut(_view->ripple, 0.4f, 1.8f));
}

void LessonHud::HideCursor() {
  if (!_view) return;
  // Stopping cuts RippleOut short of its own hiding, so the ripple is hidden by hand below.
  _ripple.Stop();
  SetActive(_view->cursor, false);
  SetActive(_view->ripple, false);
}

Sequence LessonHud::ShowKey(std::string label, Vec2 screenPoint, float seconds) {
  Ref<Object> key = _view ? _view->key : nullptr;
  if (!key) co_return;
  SetText(_view->keyText, label);
  // The label's width plus margins, but at least keyMinWidth: at 160, a text of 90 gives 160 and
  // one of 200 gives 248.
  float wanted = _view->keyText ? _view->keyText->PreferredSize().x + keyMargins : 0;
  SetSize(key, {std::max(_view->keyMinWidth, wanted), _view->keyHeight});
  // Takes back the half size that ScreenToLocal adds, as the key is placed from the middle.
  SetPosition(key, ScreenToLocal(screenPoint) - Root().transform().Size() / 2);
  SetActive(key, true);
  co_await engine::Tween(seconds, [key, seconds](float t) { SetScale(key, KeyScaleAt(t * seconds, seconds)); });
  SetActive(key, false);
}

}  // namespace features
