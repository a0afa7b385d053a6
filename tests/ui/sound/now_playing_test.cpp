/*
 * Tests the widget that names the current music in the top bar. TopBar puts the widget and a
 * movable neighbour on a canvas; the distance between them decides between the full chip, the
 * short one and none. Music starts only with Play, which creates the sound manager, so a test can
 * also look at the silent state. The other tests change the piece, mute it or send pointer events.
 */
#include <doctest/doctest.h>

#include "ui/game.h"
#include "ui/notice/free_room.h"
#include "ui/sound/heard.h"
#include "ui/sound/now_playing_widget.h"

using namespace ui;
using Mode = NowPlayingWidget::Mode;

namespace {

struct TopBar : Game {
  engine::Object& canvas = AddCanvas();
  engine::Object& neighbour = canvas.AddChild("Neighbour");
  NowPlayingWidget* widget;
  NowPlayingView* view;
  std::unique_ptr<Heard> heard;

  // Widget and neighbour have both anchor and pivot in the top right corner. An offset of -room
  // therefore leaves exactly that room between their right edges.
  TopBar() {
    widget = engine::Spawn<NowPlayingWidget>("UI/NowPlaying", canvas);
    view = widget->object().Get<NowPlayingView>();
    widget->transform().SetAnchors({1, 1}, {1, 1});
    widget->transform().SetPivot({1, 1});
    neighbour.transform().SetAnchors({1, 1}, {1, 1});
    neighbour.transform().SetPivot({1, 1});
    widget->leftObstacles.push_back(neighbour);
    Leave(1000);
    Run();
  }
  void Play() {
    heard = std::make_unique<Heard>(world);
    Run(0.5);
  }
  // So much room up to the neighbour.
  void Leave(float room) { neighbour.transform().SetAnchoredPosition({-room, 0}); }
};

}  // namespace

TEST_CASE("the music shows as far as there is room") {
  TopBar bar;
  CHECK(bar.widget->CurrentMode() == Mode::Hidden);  // nothing plays
  CHECK_FALSE(bar.view->chip->IsActive());
  bar.Play();
  CHECK(bar.view->meta->IsActive());
  // The menu's entry has no title, so the clip's own name stands in.
  CHECK(bar.view->titleText->text == "menu");
  // Tries both limits from either side: the full chip needs more than 368, the short one more than
  // 106.
  for (auto [room, mode] :
       {std::pair{369.f, Mode::Full}, {368.f, Mode::Compact}, {107.f, Mode::Compact}, {106.f, Mode::Hidden}}) {
    bar.Leave(room);
    bar.Run(0.5);
    CHECK(bar.widget->CurrentMode() == mode);
  }
  bar.Leave(200);
  bar.Run(0.5);
  CHECK(bar.view->chip->transform().Size().x == 93);
  bar.Leave(1000);
  bar.Run(0.1);
  CHECK_FALSE(bar.view->meta->IsActive());  // still growing
  bar.Run(0.3);
  CHECK(bar.view->meta->IsActive());

  // With no obstacles listed, the banner alone has to limit the room. It is static and must be
  // cleared before the neighbour it points to is gone.
  FreeRoom::banner = bar.neighbour;
  bar.widget->leftObstacles.clear();
  bar.Leave(200);
  bar.Run();
  CHECK(bar.widget->CurrentMode() == Mode::Compact);
  FreeRoom::banner = nullptr;
}

TEST_CASE("another piece is announced for a while") {
  TopBar bar;
  bar.Play();
  // The first piece isn't announced, only the change to another.
  CHECK_FALSE(bar.view->toast->IsActive());
  bar.heard->manager.PlayGameMusic();
  bar.Run();
  CHECK(bar.view->toast->IsActive());
  CHECK(bar.view->toastTitle->text == "Marche");
  CHECK_FALSE(bar.view->toastAuthor->object().IsActive());
  bar.Run(4.1);
  CHECK_FALSE(bar.view->toast->IsActive());
}

TEST_CASE("muted music says so") {
  TopBar bar;
  bar.Play();
  bar.view->speakerButton->Invoke();
  CHECK(bar.view->titleText->text == "Musique coupée");
  // The piece's name moves to the author's line while the title tells of the mute.
  CHECK(bar.view->authorText->text == "menu");
  CHECK(bar.view->speakerOff->IsActive());
  bar.view->speakerButton->Invoke();
  CHECK(bar.view->titleText->text == "menu");
}

TEST_CASE("the short chip explains itself to the pointer") {
  TopBar bar;
  bar.Play();
  bar.Leave(200);
  bar.Run(0.5);
  engine::PointerEvent event;
  bar.widget->PointerEnter(event);
  bar.Run();
  CHECK(bar.view->tooltip->IsActive());
  bar.widget->PointerExit(event);
  // The tooltip lingers after the pointer leaves: still there at 0.2 s, gone by 0.5 s.
  bar.Run(0.2);
  CHECK(bar.view->tooltip->IsActive());
  bar.Run(0.3);
  CHECK_FALSE(bar.view->tooltip->IsActive());
  bar.widget->PointerClick(event);
  // After a click it stays for about 3 s without a pointer: there at 2.8 s, gone at 3.2 s.
  bar.Run(2.8);
  CHECK(bar.view->tooltip->IsActive());
  bar.Run(0.4);
  CHECK_FALSE(bar.view->tooltip->IsActive());
}
