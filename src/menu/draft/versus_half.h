#pragma once
// One player's half of the versus screen: what it shows of him, and how that enters.

#include "match/intro/going_to_game_panel.h"
#include "menu/draft/versus_screen_view.h"

namespace menu {

class VersusHalf {
 public:
  using PlayerData = match::VersusPresenter::PlayerData;
  static constexpr float KingFigureHeight = 720, KingFeetLift = 40;

  VersusHalf(const VersusScreenView& view, bool isRed);

  void Fill(const PlayerData& player, float stageHeight);
  void ApplyDisplay(float clock);  // title and trophies, once they are known
  void FitRidoz();
  void ShowOffRidoz();
  void Draw(float t);

  const std::string& UserId() const { return _userId; }
  const VersusPlayerBlock& Block() const { return _block; }
  float TitleMoment() const { return _isRed ? 1.75f : 1.45f; }
  std::size_t TrophyCount() const { return _trophies.size(); }

 private:
  void ShowIdentity(const PlayerData& player);
  void ShowRidoz(const std::string& ridozId);
  void ClearTrophies();
  void DrawKing(float t);
  void DrawTrophy(const VersusTrophyView& card, float t);

  bool _isRed;
  VersusPlayerBlock _block;
  Ref<Object> _half, _king;
  Ref<Picture> _kingImage;
  Vec2 _halfHome, _kingHome, _ridozHome;
  std::string _userId;
  std::vector<Ref<VersusTrophyView>> _trophies;
};

Vec2 HomeOf(Part part);

}  // namespace menu
