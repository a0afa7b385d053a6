#pragma once
// On a row or a phase's header of the history: tells when the player asks to see it on the board. A mouse does so by
// resting on it; on phones a tap makes it the one active row.

#include <functional>

#include "engine/ui/pointer_event.h"
#include "match/orchestration/history/history_lines.h"

namespace match {

class HistoryEntryUI : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  using EnterHandler = std::function<void(const HistoryDisplayEntry&)>;

  void Setup(HistoryDisplayEntry data, EnterHandler onHoverEnter, std::function<void()> onHoverExit);
  const HistoryDisplayEntry& Data() const { return _data; }

  static bool HasMobileActive() { return static_cast<bool>(_mobileActive); }
  static void DismissMobileActive();

  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;
  void Disabled() override { Leave(); }

 private:
  void Enter();
  void Leave();

  static inline Ref<HistoryEntryUI> _mobileActive;
  HistoryDisplayEntry _data;
  EnterHandler _onHoverEnter;
  std::function<void()> _onHoverExit;
  bool _isEntered = false;
};

}  // namespace match
