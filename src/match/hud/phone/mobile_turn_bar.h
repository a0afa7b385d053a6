#pragma once
// The planned actions on a phone: a bar along the lower edge, whose rows select their pawns. While a pawn is selected
// they shrink to a stack, and its sheet takes the room beside them. So does the shop of a tower defence.

#include "match/hud/game_hud.h"
#include "ui/phone/root_space.h"

namespace match {

class MobileTurnBar : public HudPanel {
 public:
  static constexpr int stepOrder = 31;  // behind the layout, which may move the end of the turn
  static constexpr float BoxW = 62, MoveX = 78, SpellX = 148, CancelX = 218, RowH = 65, RowW = 276, MiniRowW = 222;

  float barScale = 1.6f;  // at most
  float miniScale = 0.9f;
  float gap = 14, rowGap = 10, bottomMargin = 6;
  FIELDS(MobileTurnBar, barScale, miniScale, gap, rowGap, bottomMargin)

  static void Install(GameHUD& hud);  // on phones
  static MobileTurnBar* Instance() { return _instance.Get(); }

  void Created() override { _instance = this; }
  void Late() override;

 private:
  struct Sheet {
    Ref<Object> object;
    Vec2 position;
    Vec3 scale;
  };
  void Setup();
  void KeepEnergyInSight(Object& energy);
  void WireRow(Object& row);
  std::size_t ActiveRowCount() const;
  Vec2 PlaceRows(bool isMini);  // gives the size of them all
  void PlacePanel(Vec2 size, float scale, float left);
  void SetGroup(bool isInteractive);
  void PlaceSheet(const Sheet& sheet, float left, float right);
  void RestoreSheet(const Sheet& sheet);
  void PlaceShop(float left);
  void AddSpellInfoButtons();
  void CreateInfoButton(Object& host);
  ui::RootSpace space() const { return ui::RootSpace(object()); }

  static inline Ref<MobileTurnBar> _instance;
  Ref<Object> _panel, _rows, _column, _endTurn, _energy, _shop, _shopButton;
  std::vector<Ref<Object>> _hidden;
  std::vector<Sheet> _sheets;
  bool _ready = false, _hasInfoButtons = false;
};

}  // namespace match
