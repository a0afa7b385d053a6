/*
 * Keeps the id of the online game at hand and, for a played one, also in the settings. `Leave`
 * keeps the stored id, `GiveUp` removes it, and `End` also notes the game for late emotes.
 */
#include "net/match/current_game.h"

#include "base/clock.h"

namespace net {

void CurrentGame::Play(const std::string& id) {
  _id = id;
  _isPlayed = true;
  RememberActiveGame(id);
}

void CurrentGame::Watch(const std::string& id) {
  _id = id;
  _isPlayed = false;
}

void CurrentGame::End() {
  // Must come first, as `GiveUp` clears the id.
  RememberEndedGameForEmotes();
  GiveUp();
}

void CurrentGame::EndWatching() {
  if (_isPlayed) return;
  RememberEndedGameForEmotes();
  _id.clear();
}

void CurrentGame::GiveUp() {
  Leave();
  ForgetActiveGame();
}

void CurrentGame::Leave() {
  _id.clear();
  _isPlayed = false;
}

void CurrentGame::RememberActiveGame(const std::string& id) {
  if (id.empty()) return;
  _settings.SetText(ActiveGamePrefKey, id);
  _settings.Flush();
}

void CurrentGame::ForgetActiveGame() {
  if (!_settings.Has(ActiveGamePrefKey)) return;
  _settings.Remove(ActiveGamePrefKey);
  _settings.Flush();
}

void CurrentGame::RememberEndedGameForEmotes() {
  if (_id.empty()) return;
  _endedId = _id;
  _endedAt = base::Uptime();
}

std::string CurrentGame::EmoteGameId() const {
  if (!_id.empty()) return _id;
  // 179 seconds after the end the old id still serves; at 180 it no longer does.
  return base::Uptime() - _endedAt < EndedGameEmoteSeconds ? _endedId : "";
}

}  // namespace net
