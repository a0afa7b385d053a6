/*
 * Finds the text keys that the sources use, with the French text written beside them.
 * FindCodeTexts reads the files under src, and a Scanner walks through each from literal to
 * literal, guessing from a literal's look, the function around it and what follows whether it is a
 * key. What it finds goes to the tell callback with file and line. It reads characters, not C++
 * syntax, and its methods share the position _at and the count _line, which have to move on
 * together.
 */
#include <algorithm>
#include <filesystem>

#include "base/files.h"
#include "base/text.h"
#include "ui/loc/lint/text_keys.h"

namespace ui {
namespace {

// Dotted words, the first in lower case: "shop.title". Keys that end in a dot are put together at run time.
bool LooksLikeKey(std::string_view text) {
  auto isWord = [](std::string_view word) {
    return !word.empty() &&
           std::ranges::all_of(word, [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; });
  };
  auto words = base::Split(text, ".");
  // "shop" fails for having a single word, "Shop.title" for its capital.
  return words.size() > 1 && std::ranges::all_of(words, isWord) &&
         std::islower(static_cast<unsigned char>(words[0][0]));
}

// A source whose keys all begin alike may leave that out, and say so in a comment.
std::string CommonPrefix(std::string_view code) {
  constexpr std::string_view notice = "// Its keys begin with \"";
  std::size_t from = code.find(notice);
  if (from == code.npos) return "";
  code.remove_prefix(from + notice.size());
  return std::string(code.substr(0, code.find('"')));
}

// Walks through the literals of a source.
class Scanner {
 public:
  // Keeps references to file and tell, which have to outlive the scanner.
  Scanner(std::string_view code, const std::string& file, const TellUse& tell)
      : _code(code), _file(file), _tell(tell) {}

  void Run() {
    while (FindLiteral()) {
      std::string call = CallBefore(_begin);
      std::string key = TakeLiteral();
      if (!LooksLikeKey(key)) continue;
      // Adds the prefix unless the key begins with its first word. With "shop.offer." the key
      // "title.big" becomes "shop.offer.title.big", while "shop.title" stays. Without a prefix
      // npos + 1 wraps to 0, and the empty start fits any key.
      if (!key.starts_with(_prefix.substr(0, _prefix.find('.') + 1))) key = _prefix + key;
      // Noted before NextLiteral, which can move _line on.
      std::string place = _file + ":" + std::to_string(_line);
      if (call == "Plural" || call == "PluralOr") {
        // Each turn takes the next literal: the first behind the key is the form for one, the
        // second that for other.
        for (const char* form : {".one", ".other"}) _tell({key + form, NextLiteral(), place});
      } else {
        std::string french = NextLiteral();
        if (LooksLikeKey(french)) french.clear();  // a list of names
        bool fills = call == "T" || call == "TOr";
        bool asks = fills || call == "Localized" || call == "W" || call == "SetKey";
        // Other dotted literals, such as file names, are passed over unless a text follows. The
        // last value is false only for T and TOr when the bracket closes at once: T("a.b") gives
        // false, T("a.b", n) true.
        if (asks || !french.empty()) _tell({key, french, place, !fills || NextSign() != ')'});
      }
    }
  }

 private:
  bool FindLiteral() {
    for (; _at < _code.size(); ++_at) {
      if (_code[_at] == '\n') ++_line;
      if (_code.compare(_at, 2, "//") == 0 || _code[_at] == '#') {
        // Stops one short of the line's end, so that the loop steps onto the line break and counts
        // it.
        _at = std::min(_code.find('\n', _at), _code.size()) - 1;
      } else if (_code[_at] == '\'') {
        // Jumps to the closing quote, or a '"' would seem to open a string. It is 2 further on in
        // 'a' and 3 in '\n'.
        _at += _code.compare(_at + 1, 1, "\\") == 0 ? 3 : 2;
      } else if (_code[_at] == '"') {
        _begin = _at;
        return true;
      }
    }
    return false;
  }

  std::string TakeLiteral() {
    std::string text;
    for (++_at; _at < _code.size() && _code[_at] != '"'; ++_at) {
      bool isEscaped = _code[_at] == '\\';
      if (isEscaped) ++_at;
      // Only \n becomes another character; of other escapes the sign behind the backslash stays,
      // so \" gives a quote.
      text += isEscaped && _code[_at] == 'n' ? '\n' : _code[_at];
    }
    // Leaves _at right behind the closing quote, where NextSign and NextLiteral begin to look.
    ++_at;
    return text;
  }

  char NextSign() const {
    std::size_t next = _code.find_first_not_of(" \n", _at);
    return next == _code.npos ? ' ' : _code[next];
  }

  // What stands behind a comma, in one or several pieces.
  std::string NextLiteral() {
    auto skip = [this](std::size_t from) { return std::min(_code.find_first_not_of(" \n", from), _code.size()); };
    std::size_t next = skip(_at);
    if (next >= _code.size() || _code[next] != ',') return "";
    std::string text;
    // Joins neighbouring literals as the language does. If something else stands behind the comma,
    // _at stays where it was.
    for (next = skip(next + 1); next < _code.size() && _code[next] == '"'; next = skip(_at)) {
      // FindLiteral won't see the line breaks jumped over here, so they are counted now.
      _line += static_cast<int>(std::count(_code.begin() + static_cast<std::ptrdiff_t>(_at),
                                           _code.begin() + static_cast<std::ptrdiff_t>(next), '\n'));
      _at = next;
      text += TakeLiteral();
    }
    return text;
  }

  // The function whose bracket is open here.
  std::string CallBefore(std::size_t at) const {
    // Walks backwards and skips closed pairs: from "a.b" in T(x(1), "a.b") the bracket of x is
    // balanced by its own end, and the one of T is found. A semicolon or brace on the way means
    // that no call is open.
    int depth = 0;
    while (at > 0) {
      char c = _code[--at];
      if (c == ')') ++depth;
      if (c == ';' || c == '{' || c == '}') return "";
      if (c == '(' && depth-- == 0) break;
    }
    std::size_t begin = at;
    while (begin > 0 && (std::isalnum(static_cast<unsigned char>(_code[begin - 1])) || _code[begin - 1] == '_'))
      --begin;
    return std::string(_code.substr(begin, at - begin));
  }

  std::string_view _code;
  const std::string& _file;
  const TellUse& _tell;
  // Reads _code, which has to be declared above it to be set first.
  std::string _prefix = CommonPrefix(_code);
  std::size_t _at = 0, _begin = 0;
  int _line = 1;
};

}  // namespace

void FindTextsIn(std::string_view code, const std::string& file, const TellUse& tell) {
  Scanner(code, file, tell).Run();
}

void FindCodeTexts(const TellUse& tell) {
  std::error_code missing;
  // With the error code a missing src folder gives an empty walk instead of an exception.
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src", missing)) {
    std::string file = entry.path().generic_string();
    // The linter's own sources are left out, since they hold function names and patterns as
    // literals.
    if ((!file.ends_with(".cpp") && !file.ends_with(".h")) || file.find("/lint/") != file.npos) continue;
    if (auto code = base::ReadFile(file)) FindTextsIn(*code, file, tell);
  }
}

}  // namespace ui
