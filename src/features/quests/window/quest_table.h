#pragma once
// The cards in the quest window, and claiming them. While cards move or a claim waits for its answer, a new list of
// quests has to wait. It goes with its view.

#include "features/quests/window/quest_flights.h"
#include "features/quests/window/quest_window_layout.h"
#include "ui/sound/reveals_rewards.h"

namespace features {

class QuestTable : public Component, public ui::RevealsRewards {
 public:
  static constexpr double ClaimTimeout = 8;

  void SetUp(bool isPage);
  void Open(bool allowDeal);
  void Close();
  void Rebuild(bool allowDeal);
  bool IsAnimating() const { return _animations > 0; }
  // With a card that will turn: another tab may have none.
  bool IsClaiming(const std::string& questKey) const { return _pending.contains(questKey) && CardOf(questKey); }
  bool IsRevealing() const override { return IsAnimating() || !_pending.empty() || _payout->IsUnderWay(); }

  void Frame() override;
  void Disabled() override { Close(); }  // a match begins, and the scene goes

 private:
  void Subscribe();
  void OnQuestsUpdated(const QuestList&);
  void FlushDirty();
  Sequence Animate(Sequence animation);

  void FillColumns(const QuestList& quests);
  void FillTabs(QuestList quests);
  void FillSection(Ref<QuestSectionView> view, QuestSection section, const QuestList& quests);
  void AddCard(QuestSectionView& section, const QuestInfo& quest);
  QuestCardState StateOf(const QuestInfo& quest) const;
  Ref<QuestCardView> CardOf(const std::string& questKey) const;
  std::vector<Ref<QuestCardView>> ClaimableCards() const;
  void RefreshHeader();
  void SelectTab(QuestTab tab);
  void OnCardHover(QuestCardView& card, bool isOn);
  void TickTimers();

  void ClickClaim(Ref<QuestCardView> card);
  Sequence ClaimAll();
  void TakeBack(const std::string& questKey);
  void DropOverdueClaims();
  void OnClaimResult(bool success, const std::string& questKey, int gold, int diamonds);
  Sequence ClaimSequence(Ref<QuestCardView> card, int newGold, int newDiamonds);

  Ref<QuestWindowView> _view;
  std::optional<QuestWindowLayout> _layout;
  std::optional<QuestPayout> _payout;
  QuestTab _tab = QuestTab::All;
  std::vector<Ref<QuestCardView>> _cards;
  std::map<std::string, double> _pending;  // when each claim was sent
  int _animations = 0;
  bool _isOpen = false, _dirty = false;
  double _nextTimerTick = 0;
  engine::SequenceHandle _renewal;
};

}  // namespace features
