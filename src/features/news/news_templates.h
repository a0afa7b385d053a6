#pragma once
// What each template of the news looks like, and the words and formats that tiles and articles share.

#include "base/culture.h"
#include "features/news/news_client.h"
#include "ui/loc/culture_in_use.h"
#include "ui/style/rgb.h"

namespace content {
struct PawnSO;
}

namespace features {

enum class NewsCategory { All, Tournament, Champion, Update, Shop, Ranking };  // in the order of the tabs

struct RewardPiece {
  Ref<Sprite> icon;
  std::string label;
  std::string avatarId;  // where an avatar's picture can show it
};

struct NewsTemplates {
  static constexpr Color TagInk = ui::Rgb(0x0B1230);
  static constexpr std::string_view Gold = "#f0cf7a";

  static std::string TagLabel(const NewsItemInfo& item);
  static Color Accent(const NewsItemInfo& item);
  static NewsCategory Category(const NewsItemInfo& item);
  static std::string CategoryLabel(NewsCategory category);
  static Ref<Sprite> BackgroundFor(const NewsItemInfo& item);

  static const content::PawnSO* Pawn(const std::string& pawnId);
  static Ref<Sprite> Splash(const std::string& pawnId);
  static Ref<Sprite> Face(const std::string& pawnId);
  static Ref<Sprite> ChestOpen(const NewsItemInfo& offer);
  static const NewsPlayerRef* Winner(const NewsItemInfo& item);
  static bool OpensLater(const NewsTournamentInfo& tournament);  // its registration

  static std::string ChipText(const NewsItemInfo& item);
  static RewardPiece Meta(const NewsItemInfo& item);  // the line below a tile's title

  static std::optional<RewardPiece> AmountPiece(std::string_view type, int amount);  // of GOLD, DIAMONDS or XP

  // No tier gives nothing.
  static std::vector<RewardPiece> TierPieces(const NewsRewardTier* tier);
  static std::string TierSummary(const NewsRewardTier* tier);
  static Ref<Sprite> TierIcon(const NewsRewardTier* tier);
  static std::string RankLabel(int min, int max);

  static std::string Num(int number) { return ui::CultureInUse().Number(number); }
  static std::string FormatDateTime(std::int64_t unixMs);  // in local time; empty for none
  static std::string FormatDate(std::string_view iso);
};

}  // namespace features
