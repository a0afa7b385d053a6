#pragma once
// Announces reached levels as cards that stack up at the top of the screen. They wait until it is calm: a match has
// ended and no report is read, a tour is over, new levels and chests are opened. More than two then come as one card.

#include <deque>

#include "content/sound_entry.h"
#include "features/achievements/toast/achievement_notices.h"
#include "features/common.h"
#include "ui/notice/notice_turn.h"
#include "ui/widgets/lasting.h"

namespace features {

struct AchievementToastView : Component {
  Ref<Object> panel;
  Ref<Group> group;
  Ref<Picture> icon, starTemplate;
  Ref<Graphic> frame;
  Ref<Text> headerText, nameText, detailText;
  Ref<Object> starsContainer;
  content::SoundEntry sound;  // in place of the usual one
  FIELDS(AchievementToastView, panel, group, icon, starTemplate, frame, headerText, nameText, detailText,
         starsContainer, sound)

  void Fill(const AchievementNotice& notice);
  void PlaySound() const;
  float TopY() const;
  float Height() const;
  void MoveTo(float y);
  void StandOn(bool left);
};

class AchievementToast : public ui::Lasting<AchievementToast> {
 public:
  static constexpr std::string_view ObjectName = "AchievementToast";
  static constexpr std::string_view PrefabPath = "UI/AchievementToast";
  static constexpr int MaxVisible = 3, MaxDetailed = 2;  // where notices have room for that
  static constexpr float Interval = 0.5f, Hold = 3.4f, LeaveStagger = 0.35f, Move = 0.3f, FadeOut = 0.4f, Gap = 12;
  static constexpr float CalmSeconds = 1.2f, RequestDelay = 4;

  static void Bootstrap() { Instance(); }
  static void Show(const std::vector<net::AchievementUnlock>& unlocks);

  void Created() override;
  void Frame() override;

 private:
  struct Item {
    Ref<AchievementToastView> view;
    AchievementNotice notice;
    float y = 0, alpha = 0;
    bool leaving = false;
  };

  void Enqueue(const std::vector<net::AchievementUnlock>& unlocks);
  bool IsCalm() const;
  void Gather();
  void RequestOncePerSession();

  bool FindRoom();
  int CardsAtOnce() const;
  void RunStack();
  void Arrive();
  void Depart();
  void TakeBack();
  void MoveCards(float delta);
  void RemoveFaded();
  AchievementToastView* Next();  // of the pool
  AchievementToastView* Take();

  std::deque<AchievementNotice> _queue;
  std::deque<Item> _items;  // the newest first
  std::vector<Ref<AchievementToastView>> _pool;
  Ref<Object> _canvas;
  float _usualTop = -24, _top = -24, _step = 140;
  double _lastArrival = -999, _lastDeparture = -999;
  std::optional<double> _menuSince, _calmSince;
  ui::NoticeTurn _turn;
  bool _sessionRequested = false;
};

}  // namespace features
