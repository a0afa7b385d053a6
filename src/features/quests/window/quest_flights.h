#pragma once
// What flies over the quest window: new quests to their places, and claimed rewards to the player.

#include "features/quests/window/quest_window_view.h"

namespace menu {
class CurrencyDisplay;
}

namespace features {

// New quests are dealt like cards, once on each device.
struct QuestDeal {
  static constexpr std::string_view DealSignatureKey = "quenvale_quest_dealt_signature";

  static bool TakeIfNew(const QuestList& quests);  // whether these are others than last time
  static Sequence Deal(Ref<Component> host, Ref<QuestWindowView> view, std::vector<Ref<QuestCardView>> cards);
};

// A claimed reward on its way to the player: the pieces that fly, the amount that floats up, the balances that count.
class QuestPayout {
 public:
  QuestPayout(Component& host, QuestWindowView& view, bool isPage) : _host(host), _view(view), _isPage(isPage) {}

  void ShowBalances(int gold, int diamonds);  // but for one whose coins still fly, or that is counting
  void Pay(QuestCardView& card, int newGold, int newDiamonds);
  bool IsUnderWay() const { return _gold.IsUnderWay() || _diamonds.IsUnderWay(); }
  void Clear();  // after the host's sequences were stopped

 private:
  struct Balance {
    int shown = 0;
    int flights = 0;  // whose coins haven't arrived
    engine::SequenceHandle counting;
    bool IsUnderWay() const { return flights > 0 || counting.IsRunning(); }
    void Show(int value) {
      if (!IsUnderWay()) shown = value;
    }
  };

  Balance* BalanceOf(QuestRewardKind kind);     // none for what isn't money
  menu::CurrencyDisplay* MenuBalances() const;  // which a page has in place of its own
  Ref<Object> TargetOf(QuestRewardKind kind) const;
  void WriteBalances();
  Sequence CountTo(Balance* balance, int value);
  Sequence FlyPiece(Ref<QuestCardView> card, Ref<Object> target, float delay, std::function<void()> onArrive);
  Object* MakePiece(QuestCardView& card) const;
  void SpawnFloatText(QuestCardView& card);

  Component& _host;
  QuestWindowView& _view;
  bool _isPage;
  Balance _gold, _diamonds;
  Ref<Object> _pulsing;
  double _lastCountSfx = -1;
};

}  // namespace features
