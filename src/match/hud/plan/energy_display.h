#pragma once
// The energy that the player may still spend, and the opponent's. While a turn is played both numbers stand still, but
// for the orbs that land on the player's.

#include "engine/text/text.h"
#include "match/hud/plan/energy_breakdown.h"
#include "match/playback/surroundings.h"

namespace match {

class GameManager;
class MatchSession;
class TurnIndicator;
class TurnInfoBar;

const core::Player* FirstOpponent(const MatchSession& match);
std::string EnergyText(const core::Player* player);  // "-" for nobody

class EnergyDisplay : public EnergyCounter {
 public:
  void Bind(const TurnInfoBar& bar);
  void Bind(const TurnIndicator& indicator);
  void UpdateEnergy();
  Object* EnergyRect() const;

  // --- while a turn is played ---
  Object* EnergyFlyTarget() override;
  void RegisterPendingEnergyOrbText(Object& text) override { _pendingEnergyOrbTexts.push_back(text); }
  void AnimateEnergyGain(int amount) override;
  void ClearPendingEnergyOrbTexts();

  // --- the account of a turn ---
  void CaptureEnergyTurnStart(const GameManager& game, const GameState& preState);
  void BuildEnergyBreakdown(GameManager& game);
  EnergyBreakdown GetEnergyBreakdownForTooltip() const;

  void Enabled() override;
  void Disabled() override { _isAnimatingEnergy = false; }

 private:
  struct Counter {
    Ref<engine::Text> text;
    Ref<engine::Graphic> zone;
  };
  void AttachEnergyTrigger(const Counter& counter);
  void ShowSpendable(GameManager& game, const core::Player& player);
  void SetEnergyText(int value);
  bool HasPendingEnergyOrbTexts();
  Sequence CountUp(int amount);

  Counter _bar, _header;
  Ref<engine::Text> _opponentEnergyText;
  int _shown = 0;
  bool _isAnimatingEnergy = false;
  std::vector<Ref<Object>> _pendingEnergyOrbTexts;
  std::optional<int> _energyAtTurnStart;
  EnergyBreakdown _lastEnergyBreakdown;
  int _energySfxReserved = 0, _energySfxTurn = -1;
  double _lastEnergyTickTime = -1;  // real time
};

}  // namespace match
