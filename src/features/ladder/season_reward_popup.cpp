/*
 * Queues the rewards of ended seasons and shows them one at a time. OnSeasonInfo fills the queue,
 * and ShowNext makes the front one _current and draws it in the template's window or, failing
 * that, in a plain face. OnClaimClicked sends the claim, and its answer reaches OnClaimed, which
 * calls ShowNext again. While _claimSentAt is set an answer is awaited: it blocks a second claim
 * and a repaint, until the answer arrives or Frame gives up waiting.
 */
#include "features/ladder/season_reward_popup.h"

#include "features/ladder/season_texts.h"
#include "features/parts.h"
#include "net/economy/ranking_channel.h"
#include "net/network_manager.h"
#include "ui/identity/reward_screen.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using net::NetworkManager, net::SeasonRewardInfo, ui::Loc, ui::RewardScreenSO, ui::SoundManager, ui::Sounds;

std::string NoReward() { return Loc::TOr("season.no_reward", "Aucune récompense pour ce rang."); }

}  // namespace

bool SeasonRewardPopup::UseTemplate() {
  Ref<RewardScreenSO> screen = RewardScreenSO::Load();
  return screen && screen->seasonPanelPrefab;
}

std::string SeasonRewardPopup::RankMarkup(int rank) {
  std::string ordinal = ui::LocFormat::Ordinal(rank), digits = std::to_string(rank);
  if (ordinal.empty()) return "-";
  // Only a suffix behind the digits is made small and raised: from "1er" the 1 keeps its size and
  // "er" is halved. A bare "1", a "1." and an ordinal that doesn't begin with the digits are
  // returned as they are.
  if (!ordinal.starts_with(digits) || ordinal == digits || ordinal == digits + ".") return ordinal;
  return digits + "<size=50%><voffset=0.55em>" + ordinal.substr(digits.size()) + "</voffset></size>";
}

void SeasonRewardPopup::Created() {
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    // FillFace ends by enabling the claim button, so a repaint during a pending claim would allow
    // a second one.
    if (!_current || !IsActive(_view) || _claimSentAt) return;
    FillFace();
    NetworkManager::Instance().ranking.GetRanking();  // the server names the season
  });
  net::RankingChannel& ranking = NetworkManager::Instance().ranking;
  WhileAlive(ranking.OnSeasonInfoReceived, [this](auto&, auto& rewards) { OnSeasonInfo(rewards); });
  WhileAlive(ranking.OnSeasonRewardClaimed, [this](const net::SeasonRewardClaimed& claim) {
    // An answer can come late: if season A's answer arrives while B is shown, it must not close B.
    // An answer without a season id is taken to be about the current one.
    bool isOfEarlier = _current && !claim.seasonId.empty() && claim.seasonId != _current->seasonId;
    if (!isOfEarlier) OnClaimed(claim.success, net::OrEmpty(claim.error));
  });
}

void SeasonRewardPopup::Frame() {
  if (!_claimSentAt || engine::Time().realTime - *_claimSentAt <= ClaimTimeout) return;
  // With the mark gone the button works again. An answer that still comes in after this is
  // accepted, since OnClaimed doesn't look at the mark.
  _claimSentAt.reset();
  SetClaim(true, Loc::TOr("season.end.retry", "RÉESSAYER"),
           Loc::TOr("season.end.no_answer", "Pas de réponse du serveur. Réessaie dans un instant."));
}

// --- showing ---

void SeasonRewardPopup::OnSeasonInfo(const std::vector<SeasonRewardInfo>& rewards) {
  for (const SeasonRewardInfo& reward : rewards) {
    // A season that is already on display may be announced again under another name, as after a
    // change of language. Only the title is replaced then, so cards and claim state stay as they
    // are.
    if (_current && _current->seasonId == reward.seasonId && _current->seasonName != reward.seasonName) {
      _current->seasonName = reward.seasonName;
      if (IsActive(_view)) SetText(_view->titleText, Title());
    }
    // The same reward can be announced repeatedly, so one that is shown or waiting is not queued
    // twice. Rewards without a season id are dropped, as the id is what a claim is sent with.
    bool isKnown = (_current && _current->seasonId == reward.seasonId) ||
                   std::ranges::count(_queue, reward.seasonId, &SeasonRewardInfo::seasonId);
    if (!reward.seasonId.empty() && !isKnown) _queue.push_back(reward);
  }
  if (!_current) ShowNext();
}

// Closes the present reward before it looks for another, so an empty queue simply leaves the popup
// hidden. Clearing _claimSentAt keeps the old claim's timeout from striking the next reward.
// _current must be set before either face is filled, because both read it unchecked.
void SeasonRewardPopup::ShowNext() {
  _current.reset();
  _claimSentAt.reset();
  SetActive(_view, false);
  SetActive(_plain, false);
  if (_queue.empty()) return;
  _current = std::move(_queue.front());
  _queue.pop_front();
  SoundManager::Sfx(&Sounds::seasonRewardAppear);
  if (!UseTemplate() || !BuildFace()) return ShowPlainFace();
  SetActive(_view, true);
  FillFace();
  // The entrance comes last because it is given the cards that FillFace has just made.
  _entrance.Restart(*_view, _intro->PlayWithoutCount(_cards));
}

// Builds the window once and reuses it for later rewards. UseTemplate must have returned true
// before the first call, since the loaded asset is used here without a check.
bool SeasonRewardPopup::BuildFace() {
  if (_view) return true;
  Object* window = Spawn(RewardScreenSO::Load()->seasonPanelPrefab, object());
  if (!window) return false;
  _view = window->GetOrAdd<LevelUpView>();
  _intro.emplace(*_view);
  if (Object* frame = _view->badgeRoot ? _view->badgeRoot->Find("Frame") : nullptr) _frame = frame->Get<Graphic>();
  // Kept before FillFace first tints the frame; otherwise a rank outside the podium would inherit
  // the gold, silver or bronze of an earlier reward.
  if (_frame) _frameDefault = _frame->color;
  WhenClicked(_view->claimButton, *this, &SeasonRewardPopup::OnClaimClicked);
  WhenClicked(_view->closeButton, *this, &SeasonRewardPopup::Leave);
  return true;
}

std::string SeasonRewardPopup::Title() const {
  return _current->seasonName.empty() ? Loc::TOr("season.ended.title", "Saison terminée !") : _current->seasonName;
}

// Needs both _view and _current. It can run repeatedly for the same reward, as a change of
// language does, so everything that depends on the reward is set anew, including what must be
// hidden.
void SeasonRewardPopup::FillFace() {
  constexpr Color podium[] = {PodiumGold, PodiumSilver, PodiumBronze};
  LevelUpView& view = *_view;
  int rank = _current->rank;
  bool isOnPodium = rank >= 1 && rank <= 3;
  SetText(view.titleText, Title());
  SetText(view.levelCaptionText, Loc::TOr("season.end.final_rank", "RANG FINAL"));
  SetText(view.levelNumberText, RankMarkup(rank));
  SetActive(view.crown, isOnPodium);
  // Rank 2 takes podium[1], silver. The test for 1 to 3 also keeps the index inside the array, so
  // a rank of 0 gets the default colour.
  SetColor(_frame, isOnPodium ? podium[rank - 1] : _frameDefault);
  SetActive(view.rangeBox, _current->totalPlayers > 0);
  SetText(view.rangeText,
          Loc::TOr("season.end.rank_of", "{0} sur {1} joueurs", ui::LocFormat::Ordinal(rank), _current->totalPlayers));
  SetText(view.rewardsTitleText, Loc::TOr("levelup.rewards", "RÉCOMPENSES"));
  // The cards come before the lines below, which depend on their number: with none, the button
  // says to continue instead of to collect.
  FillCards();
  view.ArrangeCards(_cards.size());
  SetText(view.emptyText, NoReward());
  SetClaim(true, _cards.empty() ? Loc::TOr("levelup.claim", "CONTINUER") : Loc::TOr("season.end.claim", "RÉCUPÉRER"));
}

void SeasonRewardPopup::FillCards() {
  DestroyAll(_cards);
  if (!_view->rewardGrid || !_view->cardTemplate) return;
  // Makes the card only when it is called, so an amount of 0 leaves no blank card in the grid.
  auto add = [&]() -> LevelRewardCardView& {
    LevelRewardCardView& card = *_cards.emplace_back(ShowCopy(_view->cardTemplate, _view->rewardGrid));
    SetActive(card.levelTag, false);
    return card;
  };
  if (_current->gold > 0) add().ShowAmount(Prize::Gold(base::Format("+{0}", _current->gold)));
  if (_current->xp > 0) add().ShowAmount(Prize::Xp(base::Format("+{0}", _current->xp)));
  if (_current->diamonds > 0) add().ShowAmount(Prize::Diamonds(base::Format("+{0}", _current->diamonds)));
  for (const std::string& chestId : _current->chests) add().ShowChest(chestId);
  for (const std::string& itemId : _current->items)
    if (!itemId.empty()) add().ShowItem(itemId);
}

// Stands in when the template is lacking or can't be spawned. The view is made once and kept, and
// gifts are listed as lines of text instead of cards.
void SeasonRewardPopup::ShowPlainFace() {
  if (!_plain) _plain = engine::Spawn<PlainSeasonRewardView>("ladder/plain_season_reward", object());
  if (!_plain) return;
  const SeasonRewardInfo& reward = *_current;
  std::vector<SeasonGift> gifts = SeasonTexts::Gifts(reward);
  SetActive(_plain, true);
  SetText(_plain->titleText, Title());
  SetText(_plain->rankText,
          reward.totalPlayers < 1
              ? Loc::TOr("season.final_rank", "Classement final : #{0}", reward.rank)
              : Loc::TOr("season.final_rank_of", "Classement final : #{0} sur {1}", reward.rank, reward.totalPlayers));
  SetText(_plain->rewardText, gifts.empty() ? NoReward() : base::Join(gifts, "\n", &SeasonGift::Full));
  WhenClicked(_plain->claimButton, *this, &SeasonRewardPopup::OnClaimClicked, "plain claim");
  SetClaim(true, Loc::TOr("season.claim", "Récupérer"));
}

// --- claiming ---

void SeasonRewardPopup::OnClaimClicked() {
  if (_claimSentAt || !_current) return;
  // Set before the request goes out: if the answer came during the call, ShowNext would clear the
  // mark, and setting it afterwards would block the next reward.
  _claimSentAt = engine::Time().realTime;
  SetClaim(false, Loc::TOr("season.claiming", "..."));
  NetworkManager::Instance().ranking.ClaimSeasonReward(_current->seasonId);
}

// A refusal also moves on to the next reward; trying again is offered only when no answer came.
void SeasonRewardPopup::OnClaimed(bool success, const std::string& error) {
  if (!_current) return;
  if (success) SoundManager::Sfx(&Sounds::rewardClaim);
  else base::LogWarning("[Season] Claim of " + _current->seasonId + " failed: " + error);
  ShowNext();
}

// Sets the button on whichever faces exist; the generic lambda serves both view types, which share
// these member names. The hint and the way out belong to the template's window alone. An empty
// hint hides the close button and blocks Escape, while a hint, as after a timeout, lifts both.
void SeasonRewardPopup::SetClaim(bool isPossible, const std::string& label, const std::string& hint) {
  auto set = [&](auto face) {
    if (!face) return;
    SetInteractable(face->claimButton, isPossible);
    SetText(face->claimLabel, label);
  };
  set(_view);
  set(_plain);
  if (!_view) return;
  SetActive(_view->claimHintText, !hint.empty());
  SetText(_view->claimHintText, hint);
  bool mayLeave = !hint.empty();  // nobody is kept here by a server that doesn't answer
  SetActive(_view->closeButton, mayLeave);
  if (mayLeave) engine::Remove(_view->object().Get<ui::EscapeBlocker>());
  else _view->object().GetOrAdd<ui::EscapeBlocker>();
}

// The ladder tells of these rewards again.
void SeasonRewardPopup::Leave() {
  // The queue is emptied first, or ShowNext would bring up the next reward instead of closing.
  _queue.clear();
  ShowNext();
}

}  // namespace features
