#pragma once
// How far both sides are with their plans: pills for the pawns that act, marks for who is ready.

#include "match/hud/game_hud.h"

namespace match {

class ReadyMark;

// One pill for each pawn of a side that acts in this turn.
class PillRow {
 public:
  enum class Side { Blue, Red };
  using Pills = std::vector<Ref<Object>>;
  explicit PillRow(Side side) : _color(side == Side::Blue ? "BLUE" : "RED") {}

  void Bind(Pills pills);  // all of them are out
  bool UpdatePills(int target);  // whether more of them are lit now
  void PlayReadyBurst();
  void DeactivateAllPills();

 private:
  void Play(Object* pill, const std::string& once) const;

  std::string _color;  // as the names of the animations end
  Pills _pills;
  int _count = 0;
};

class ReadyIndicators : public HudPanel {
 public:
  void Bind(const TurnInfoBar& bar);
  void BindHeader(PillRow::Pills pills) { _headerPills.Bind(std::move(pills)); }

  void UpdateActionCounters(const GameManager& game);
  void UpdateReadyIndicators(GameManager& game);
  bool IsOpponentReady() const { return _opponentReady; }
  void BeginTurn(GameManager& game);
  void HideMarks();
  void ShowMarks(bool blue, bool red);  // for those who only watch

  void Enabled() override;

 private:
  void OnOpponentUnready();
  void Forget();

  PillRow _bluePills{PillRow::Side::Blue}, _headerPills{PillRow::Side::Blue}, _redPills{PillRow::Side::Red};
  Ref<ReadyMark> _blueMark, _redMark;
  int _opponentActionCount = 0;
  bool _opponentReady = false;
  bool _blueWasReady = false, _redWasReady = false;  // so that each mark comes once
  bool _isBlueShown = false, _isRedShown = false;    // to those who only watch
};

}  // namespace match
