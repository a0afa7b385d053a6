/*
 * Declares the window as a closable view whose parts are bound through its field list, with a
 * static interface around one shared instance. Callers use Show, Close and the two queries, while
 * the filling stays private to the instance. IsAvailable depends on the layouts alone, so it can
 * be asked before anything is spawned.
 */
#pragma once
// The window behind a champion's card: lifetime counters, and the challenges with their tiers.

#include "features/profile/champions/profile_challenge_row_view.h"
#include "features/profile/profile_screen_so.h"
#include "ui/escape/escape_router.h"

namespace features {

struct ProfileCounterCellView : Component {
  Ref<Text> valueText, labelText;
  FIELDS(ProfileCounterCellView, valueText, labelText)
};

class ProfileChampionDetail : public ui::ClosableView {
 public:
  Ref<Button> dimButton;
  Ref<Picture> splash;
  Ref<Graphic> backLight;
  Ref<Text> nameText, subText, challengesTitle, footnoteText;
  std::vector<Ref<ProfileCounterCellView>> counters;
  std::vector<Ref<ProfileChallengeRowView>> challenges;
  FIELDS_AFTER(ui::ClosableView, ProfileChampionDetail, dimButton, splash, backLight, nameText, subText,
               challengesTitle, footnoteText, counters, challenges)

  static content::Layouts Look() {
    return content::Layouts::Of(&ProfileScreenSO::championDetailPrefab, &ProfileScreenSO::championDetailPrefabMobile);
  }
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static bool IsOpen() { return static_cast<bool>(_open); }
  static void Show(Part pageRoot, const net::ChampionCareer& career);
  static void Close();

 private:
  void Fill(const net::ChampionCareer& career);
  void FillCounters(const net::ChampionCareer& career);

  // Shared by all callers, so Close needs no instance and both buttons can use it as their
  // handler.
  static inline Ref<ProfileChampionDetail> _open;
};

}  // namespace features
