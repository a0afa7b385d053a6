#pragma once
// What a kill-the-king puzzle adds to the end screen. Stars that were held come back; new ones fly out of the crest,
// slam into their slots and send a spark to the campaign's gauge. Heights count down from the top of the screen.

#include "match/end/kill_the_king/campaign_gauge.h"
#include "match/end/kill_the_king/star_slot.h"
#include "ui/pips/notification_pip.h"

namespace match {

class MatchEndKtkView : public Component {
 public:
  float crestRestScale = 0.78f, crestRestYVictory = 258, crestRestYDraw = 296, crestRestYDefeat = 204;
  float crestBelowOrigin = 292, lineDropDraw = 26;
  std::vector<Ref<StarSlot>> slots;
  float starMaxSize = 240, starsBottom = 876;
  Ref<engine::Text> lineText;
  Ref<CampaignGauge> campaignRoot;
  Ref<EndEffects> effects;
  Ref<ui::NotificationPip> listBadge;
  float slotsAt = 2.75f, firstNewStarAt = 3.15f, newStarInterval = 0.62f;
  FIELDS(MatchEndKtkView, crestRestScale, crestRestYVictory, crestRestYDraw, crestRestYDefeat, crestBelowOrigin,
         lineDropDraw, slots, starMaxSize, starsBottom, lineText, campaignRoot, effects, listBadge, slotsAt,
         firstNewStarAt, newStarInterval)

  void Play(const KtkEnd& puzzle, GameOverResult outcome, const ResultTheme& theme, Ref<Object> shaken);
  void Write(const KtkEnd& puzzle);  // its texts alone
  void Stop();
  void PinListBadge(engine::Part button);  // none hides it
  float ButtonsAt() const { return _ktkButtonsAt; }
  float KtkRestY(GameOverResult outcome) const;

  void Frame() override;
  void Disabled() override { StopEffects(); }

 private:
  Timeline& timeline() { return effects->timeline; }
  float NewStarAt(int n) const { return firstNewStarAt + static_cast<float>(n) * newStarInterval; }
  void LayOutSlots(float top);
  void ScheduleStars(const KtkEnd& puzzle, float crestY);
  void ScheduleNewStar(StarSlot& slot, float at, float crestY, int count);
  void ScheduleLine(const std::string& line, float y, float at);
  void CountStar();
  void Finale();
  void ShowListBadge(bool on);
  void Shake();
  void StopEffects();

  Color _light;
  float _ktkButtonsAt = 3.7f, _starsY = 0, _shakeT = -1;
  Ref<Object> _content;
  Vec2 _contentHome;
};

}  // namespace match
