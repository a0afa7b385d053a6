#pragma once
// What was earned, on the end screen: three cards that drop in one after the other and count up, and the player's
// level.

#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "match/end/match_end_screen_so.h"

namespace match {

struct MatchEndCardView : Component {
  Ref<Object> content, plate;
  Ref<engine::Picture> icon;
  Ref<engine::Text> amountText, captionText, plateText;
  float dimAlpha = 0.45f;
  Color amountColor = ui::Rgb(0xF0CF7A), positiveColor = ui::Rgb(0x7DF09A), negativeColor = ui::Rgb(0xFF9C8A);
  Color neutralColor = ui::Rgb(0xAEB6DC);
  float amountSize = 48, offAmountSize = 20;
  FIELDS(MatchEndCardView, content, plate, icon, amountText, captionText, plateText, dimAlpha, amountColor,
         positiveColor, negativeColor, neutralColor, amountSize, offAmountSize)

  engine::SequenceHandle count;
  bool hasDropped = false;
};

class RewardCards : public Component {
 public:
  Ref<MatchEndCardView> xpCard, goldCard, eloCard;  // in tower defence the last one holds the chests
  float cardStagger = 0.26f, cardDropSeconds = 0.6f, countSeconds = 0.85f;
  FIELDS(RewardCards, xpCard, goldCard, eloCard, cardStagger, cardDropSeconds, countSeconds)

  void UseWhiteAmounts();
  void Fill(const MatchRewards& rewards, bool animate);
  void Fill(const TDEnd& level, bool animate);
  void Drop(float seconds);  // as they stand so long after the first one set off; below 0 none is seen
  void Settle();

 private:
  struct Face {
    Ref<engine::Sprite> icon;
    std::string caption, amount, plate;
    bool isOff = false;  // the amount is a remark
    int countTo = 0;     // from 0, behind the amount's sign
  };
  std::array<Ref<MatchEndCardView>, 3> Cards() const { return {xpCard, goldCard, eloCard}; }
  void FillEarnings(std::optional<int> xp, std::optional<int> gold, bool animate);
  void FillRating(const MatchRewards& rewards, bool animate);
  void SetCard(Ref<MatchEndCardView> card, const Face& face);
  void ShowCount(Ref<engine::Text> label, const std::string& text);
  static void Place(MatchEndCardView& card, float k);

  double _lastCountTick = -1;
};

// The player's level and its bar, which fills from where it stood before the match.
class LevelBlock : public Component {
 public:
  Ref<engine::Text> levelNumberText, levelCaptionText, xpProgressText;
  Ref<engine::Graphic> xpFill;
  Ref<Object> levelBadge;
  FIELDS(LevelBlock, levelNumberText, levelCaptionText, xpProgressText, xpFill, levelBadge)

  void AnimateLevel(int earnedXp, float delay);  // the profile holds that experience already
  void Stop() { _filling.Stop(); }
  void Write();

 private:
  struct Standing {
    int level, xp, need;
  };
  Sequence Animate(Standing after, int earned, float delay);
  Sequence Fill(float from, float to, float seconds);
  void CelebrateLevel(int level);

  engine::SequenceHandle _filling;
};

}  // namespace match
