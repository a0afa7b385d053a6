// What players write and make while the server dies: it arrives as soon as that is back.
#include "app/processes/evening.h"

namespace {

// One step wins the puzzle that she makes.
struct EveningOfAuthor : Evening {
  // The program's own answer for where a tile is, ready to be put into a click or drag.
  std::string At(int x, int y) { return ann.Ask("tile " + std::to_string(x) + " " + std::to_string(y)); }

  void MakePuzzle() {
    ann.Do(
        "wait 1; move Observatory; wait 1; click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 2; click "
        "createButton; wait 2");
    // The drag covers the three tiles (3, 3) to (5, 3), on which the units are then placed.
    ann.Do("drag " + At(3, 3) + " " + At(5, 3) + "; click Tab_Unites; wait 0.2");
    ann.Do("drag Card_king " + At(3, 3) + "; drag Card_narkuss " + At(4, 3));
    ann.Do("wait 0.2; click addEffectButton; click Pick_WinAllDuels; click addButton");
    // The toggle must come before the drag, as both sides use the same card of the king.
    ann.Do("click teamEnemyToggle; drag Card_king " + At(5, 3) + "; wait 1");
    ann.Do("click Tab_Etats; click Brush_Stun; click infiniteButton; click " + At(5, 3) + "; wait 0.5");
  }
  void Win() {
    ann.Do("click testButton; wait 3");
    // These questions have the program play a move and submit it; any answer but "done" means that
    // it couldn't.
    CHECK(ann.Ask("move") == "done");
    CHECK(ann.Ask("submit") == "done");
    ann.Until("shows SOLUTION TROUVÉE", "yes");
  }
};

}  // namespace

TEST_CASE_FIXTURE(Evening, "a message that a dying server has not read any more arrives when it is back") {
  Command("friends");
  ann.Do("wait 0.5; click Social; wait 0.5; click " + bob.Ask("name") + "; wait 0.5; click chatInput; type bonjour");
  // A frozen server keeps its connections open but reads nothing. The message therefore leaves Ann
  // without an error and is lost when RestartServer kills the process, unless she sends it again.
  server.Freeze(true);
  // The second message is typed while the server is frozen, and must still stand in the input
  // after the reconnection, when Enter sends it.
  ann.Do("key Enter; wait 0.5; type tu joues ?");
  RestartServer();
  ann.Until("online", "yes", soon);
  ann.Do("wait 1; key Enter");
  bob.Until("online", "yes", soon);
  bob.Do("wait 0.5; click Social; wait 0.5; click " + ann.Ask("name"));
  for (std::string message : {"bonjour", "tu joues ?"}) bob.Until("shows " + message, "yes", soon);
}

TEST_CASE_FIXTURE(Evening, "a message arrives although the server died and its chat was closed") {
  Command("friends");
  ann.Do("wait 0.5; click Social; wait 0.5; click " + bob.Ask("name") + "; wait 0.5; click chatInput; type bonjour");
  server.Freeze(true);
  // Leaves the chat before the server is back, so that the resending can't depend on the open
  // window.
  ann.Do("key Enter; wait 0.5; key Escape; wait 0.5; key Escape; wait 0.5");
  RestartServer();
  UntilBoth("online", "yes", soon);
  LetPass(2);
  bob.Do("wait 0.5; click Social; wait 0.5; click " + ann.Ask("name"));
  bob.Until("shows bonjour", "yes", soon);
}

TEST_CASE_FIXTURE(EveningOfAuthor, "nothing that an author makes is lost with the server, and publishing goes on") {
  MakePuzzle();
  // Killed, not frozen: the connection breaks at once, and the new name is typed and the editor
  // left without any server.
  server.Kill();
  ann.Do("click nameInput; key LeftControl+A; type Coup de banane; wait 0.3; click quitButton; wait 1");
  server.Start();
  server.Ask("help");
  ann.Until("shows Coup de banane", "yes", soon);

  ann.Do("click ÉDITER; wait 2");
  Win();
  // Frozen, so that the publishing stays under way long enough to be seen and then loses its
  // answer.
  server.Freeze(true);
  ann.Do("click publishButton; wait 1");
  CHECK(ann.Shows("Publication en cours"));
  RestartServer();
  ann.Until("shows publié à l'instant", "yes", soon);
}
