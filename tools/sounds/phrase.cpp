/*
 * Splits a line into words and brackets, then walks through them once. Read takes a bar at a time,
 * and Share divides it evenly, calling itself for groups. `_at` is the common place in the words.
 */
#include "phrase.h"

namespace sounds {
namespace {

class PhraseReader {
 public:
  explicit PhraseReader(const Line& line) : _line(line) {
    for (std::size_t i = 1; i < line.words.size(); ++i)
      for (const std::string& word : Separate(line.words[i])) _words.push_back(word);
  }

  Phrase Read() {
    while (_at < _words.size()) {
      Share(static_cast<float>(_phrase.bars++), 1);
      // Share stops at a bar line, a ")" or the end, so anything but "|" here is a stray bracket.
      // A "|" at the very end opens no further bar.
      if (_at < _words.size() && _words[_at++] != "|") _line.Fail("\")\" without \"(\"");
    }
    return std::move(_phrase);
  }

 private:
  // "(a" and "b)" are two words each.
  static std::vector<std::string> Separate(std::string word) {
    std::vector<std::string> parts;
    for (; word.starts_with('('); word.erase(0, 1)) parts.emplace_back("(");
    std::size_t end = std::min(word.find(')'), word.size());
    if (end) parts.push_back(word.substr(0, end));
    for (; end < word.size(); ++end) parts.emplace_back(")");
    return parts;
  }

  bool IsEnd() const { return _at == _words.size() || _words[_at] == "|" || _words[_at] == ")"; }

  // Looks ahead without moving `_at`. A group counts as one place: "a (b c) d" has three, so b and
  // c get a sixth of the bar each.
  std::size_t CountPlaces() const {
    std::size_t count = 0;
    int depth = 0;
    for (std::size_t i = _at; i < _words.size() && depth >= 0; ++i) {
      if (_words[i] == "|" && depth == 0) break;
      if (_words[i] == ")") --depth;
      else if (depth == 0) ++count;
      if (_words[i] == "(") ++depth;
    }
    return count;
  }

  // Gives what comes next, up to the end of the bar or group, equal shares of a stretch of time.
  void Share(float start, float length) {
    float share = length / static_cast<float>(std::max<std::size_t>(CountPlaces(), 1));
    for (; !IsEnd(); start += share) {
      std::string word = _words[_at++];
      if (word == "(") {
        Share(start, share);
        if (_at == _words.size() || _words[_at++] != ")") _line.Fail("\"(\" without \")\"");
      } else if (word == "-" && !_phrase.steps.empty()) {
        // Holds the step before, even across a bar line: "a - b" gives a two thirds.
        _phrase.steps.back().length += share;
      } else {
        _phrase.steps.push_back({start, share, word});
      }
    }
  }

  const Line& _line;
  std::vector<std::string> _words;
  std::size_t _at = 0;
  Phrase _phrase;
};

}  // namespace

Phrase ReadPhrase(const Line& line) { return PhraseReader(line).Read(); }

}  // namespace sounds
