// A window of the game's own widgets, with all that goes on in one: rows that remove themselves, a close that is
// taken back.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/graphics/atlas.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/desk.h"
#include "engine/ui/group.h"
#include "engine/ui/layout.h"

using namespace engine;

namespace {

struct FriendRow : Component {
  Ref<Text> name;
  Ref<Button> remove;
  // These names tie the class to the file below: the fields carry the ids of its elements, and the
  // button there asks for Leave by name.
  FIELDS(FriendRow, name, remove)
  OPERATIONS(FriendRow, Leave)
  void Leave() { Destroy(object()); }
};

struct FriendsWindow : Component {
  Ref<Group> group;
  Ref<Object> rows;
  Ref<FriendRow> row;  // the hidden one that others are copies of
  FIELDS(FriendsWindow, group, rows, row)
  OPERATIONS(FriendsWindow, Close)

  void Show(const std::vector<std::string>& names) {
    // Child 0 is the hidden row that the others are cloned from, so it has to survive.
    rows->ClearChildren(1);
    for (const std::string& name : names) {
      Object* made = Clone(row, rows);
      SetText(made->Get<FriendRow>()->name, name);
      made->SetActive(true);
    }
    // Lays the rows out now, so that their sizes are right without waiting for a frame.
    RebuildLayout(rows);
  }
  void Open() {
    SetActive(object(), true);
    // Restart drops a fade that is still running, so an earlier Close no longer reaches its
    // SetActive(false).
    _fading.Restart(*this, FadeTo(1));
  }
  void Close() { _fading.Restart(*this, FadeTo(0)); }

 private:
  Sequence FadeTo(float alpha) {
    // Starts from the present alpha and not from 0 or 1, so a window caught half closed turns back
    // without a jump.
    float from = group->alpha;
    co_await Tween(0.2f, [group = group, from, alpha](float t) { SetAlpha(group, from + (alpha - from) * t); });
    if (alpha == 0) object().SetActive(false);  // ends this sequence, too
  }
  SequenceHandle _fading;
};

struct FriendsDesk : Desk {
  FriendsWindow* window;
  FriendsDesk() : Desk("<rect/>", {800, 600}) {
    base::WriteFile(folder + "/ui/friends.xml", R"(
      <window view="friends-window" title="AMIS" close="Close" size="600 500">
        <list content="rows" inset="20 20 20 100">
          <panel id="row" view="friend-row" active="no" preferred="-1 80">
            <text id="name" inset="20"/>
            <icon-button id="remove" click="Leave" anchor="right"/>
          </panel>
        </list>
      </window>)");
    SetAssetRoots({folder, "assets", "build/assets"});
    ProvideAtlases();
    Register<FriendRow, FriendsWindow>();
    // Has to exist before Spawn, so that complaints about the file above are caught.
    base::LogCapture log;
    window = Spawn<FriendsWindow>("ui/friends", root);
    CHECK(log.Text() == "");
    REQUIRE(window);
    Run();
  }
  Vec2 Middle(Part part) { return part->transform().ToWorld().Apply(part->transform().Rect().Center()); }
  std::string Names() {
    std::string names;
    for (const Object* row : window->rows->Children())
      if (row->IsActive()) names += row->Get<FriendRow>()->name->text + " ";
    return names;
  }
};

}  // namespace

TEST_CASE("a row's own button removes it, and the next row moves into its place") {
  FriendsDesk desk;
  desk.window->Show({"Joël", "Huz", "Tioo"});
  // Three rows of 80 and two gaps of 8 make 256; the hidden row takes no room.
  CHECK(desk.window->rows->transform().Size().y == 3 * 80 + 2 * 8);
  // Child 1 is the first visible row. The place is kept and not the button, since this button goes
  // with its row and the next one moves here.
  Vec2 first = desk.Middle(desk.window->rows->Child(1)->Get<FriendRow>()->remove);
  desk.Click(first);
  CHECK(desk.Names() == "Huz Tioo ");
  CHECK(desk.window->rows->transform().Size().y == 2 * 80 + 8);
  desk.Run(10);  // no double click
  desk.Click(first);
  CHECK(desk.Names() == "Tioo ");
  desk.window->Show({});
  CHECK(desk.window->rows->transform().Size().y == 0);
}

TEST_CASE("a window that is opened while it closes stays open") {
  FriendsDesk desk;
  desk.window->Close();
  // Stops in the middle of the 0.2 second fade, or there would be nothing to take back.
  desk.Run(2);
  float alpha = desk.window->group->alpha;
  CHECK(alpha < 1);
  CHECK(alpha > 0);
  desk.window->Open();
  desk.Run(10);
  CHECK(IsActive(*desk.window));
  CHECK(desk.window->group->alpha == 1);
  desk.window->object().InChildren<Button>()->Invoke();
  desk.Run(10);
  CHECK_FALSE(IsActive(*desk.window));
  desk.window->Open();
  desk.Run(10);
  CHECK(desk.window->group->alpha == 1);
}
