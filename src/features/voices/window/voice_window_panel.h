#pragma once
// Where the player chooses what one champion says on each occasion: a slot, then a click on a line, or a line dragged
// onto a slot. Every change is saved at once.

#include <memory>

#include "content/pawns/pawn_so.h"
#include "features/common.h"
#include "menu/shell/navigation/under_top_bar.h"

namespace content {
struct ChampionVoiceSO;
struct VoiceSlot;
}  // namespace content

namespace features {

class VoiceTileView;
struct VoiceWindowView;

class VoiceWindowPanel : public Component {
 public:
  static void Open(const content::PawnSO* champion);
  static bool IsOpen() { return _instance && _instance->_open; }
  static void CloseIfOpen();

  VoiceWindowPanel();
  ~VoiceWindowPanel() override;

  void Show(const content::PawnSO& champion);
  void Close();
  void Unmute();

  void Frame() override;
  void Resized() override;

 private:
  using Line = const content::ChampionVoiceSO*;
  using Slot = const content::VoiceSlot*;

  static void Create();
  void Build(VoiceWindowView& view);
  void WireTile(VoiceTileView& tile);
  void FitUnderTopBar();

  void OnSlotClick(const std::string& key);
  void OnTileClick(Line line);
  void OnTileHover(Line line);
  void OnVoicesChanged();
  void Assign(Slot slot, Line line);
  void Save(Slot changed);
  void Present(Slot slot);
  void PlayVoice(Line line);

  void BuildAndDraw();
  void Draw();
  void DrawMuteBar();

  struct Parts;
  static inline Ref<VoiceWindowPanel> _instance;
  std::unique_ptr<Parts> _parts;
  Ref<VoiceWindowView> _v;
  bool _open = false;
  menu::UnderTopBar _place;
  float _scale = 1;
  Vec2 _muteBarPlace;
  engine::SequenceHandle _pop, _shake;
};

}  // namespace features
