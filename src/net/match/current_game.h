#pragma once
// The online game that the player plays or watches, remembered across a restart while it is played.

#include <string>

#include "base/storage.h"

namespace net {

class CurrentGame {
 public:
  static constexpr double EndedGameEmoteSeconds = 180;

  explicit CurrentGame(base::Storage& settings) : _settings(settings) {}

  const std::string& Id() const { return _id; }  // empty outside a game
  bool IsPlayed() const { return _isPlayed; }  // a match that is guarded against loss of the connection and resumed
  bool IsWatched() const { return !_id.empty() && !_isPlayed; }

  void Play(const std::string& id);
  void Watch(const std::string& id);
  void End();
  void EndWatching();
  void GiveUp();  // no end to celebrate
  void Leave();  // it may be resumed later

  std::string Remembered() const { return _settings.Text(ActiveGamePrefKey); }
  void ForgetActiveGame();
  std::string EmoteGameId() const;  // for a while after the end emotes still reach the others

 private:
  static constexpr std::string_view ActiveGamePrefKey = "Quenvale.ActiveGameId";
  void RememberActiveGame(const std::string& id);
  void RememberEndedGameForEmotes();

  base::Storage& _settings;
  std::string _id;
  bool _isPlayed = false;
  std::string _endedId;
  double _endedAt = 0;
};

}  // namespace net
