#pragma once
// The studio's window, beside its director: the scene, its pawns, the turn. F6 hides it. It is in French only.

#include "features/trailer_studio/trailer_studio_director.h"

namespace match {
class PlayerInputController;
}

namespace features {

class TrailerStudioUI : public Component {
 public:
  enum Tab { Scene, Pions, Tour };
  struct Brush {
    int team = 0;
    std::string pawnId, skinId;
    int level = 1;
    bool isEraser = false;
  };
  int tab = Scene;
  Brush brush;  // what a click on the board does while the pawns' tab shows

  bool IsShown() const;
  void Show() { _visible = true; }
  void Created() override;
  void Frame() override;

 private:
  void PaintBoard();
  void Describe();

  void DescribeScene();
  void DescribeMaps();
  void DescribeEnvironment();
  void DescribeSide(int team);
  void DescribePresets();

  void DescribePawns();
  void DescribePalette();
  void DescribePlaced(int team);
  bool DescribeEntry(std::vector<TrailerPawnEntry>& entries, std::size_t index);  // whether they changed

  void DescribeTurn();

  Ref<TrailerStudioDirector> _dir;
  Ref<match::PlayerInputController> _input;
  bool _visible = true, _mapListOpen = false, _paletteOpen = true;
  Rect _panelRect;  // on the screen
  std::string _presetName = "plan1";
  std::vector<std::string> _presets;
};

}  // namespace features
