#include "base/text.h"

#include <doctest/doctest.h>

#include "base/name.h"

TEST_CASE("texts survive the way to characters and UTF-16, broken bytes read as one sign each") {
  std::string text = "Échap \u202F★ 𝄞";
  CHECK(base::FromCharacters(base::Characters(text)) == text);
  CHECK(base::Utf16(text) == u"Échap \u202F★ 𝄞");
  CHECK(base::Utf16Length(text) == 11);
  CHECK(base::Characters("a\xC3(\xFF") == U"a\uFFFD(\uFFFD");
  CHECK(base::Characters("\xED\xA0\x80").find(U'\xD800') == std::u32string::npos);  // half a pair
  CHECK(base::CutToUtf16("ab𝄞c", 3) == "ab");
  CHECK(base::CutToUtf16("ab𝄞c", 4) == "ab𝄞");
  CHECK(base::CutToUtf16("été", 9) == "été");
}

TEST_CASE("letter case and accents") {
  CHECK(base::Upper("Partie terminée, œuf à 3 €, Straße") == "PARTIE TERMINÉE, ŒUF À 3 €, STRAßE");
  CHECK(base::Lower("ÊTRE À L'HEURE") == "être à l'heure");
  CHECK(base::UpperFirst("évolution Été") == "Évolution Été");
  CHECK(base::LowerFirst("") == "");
  CHECK(base::WithoutAccents("Château d'Âme, señor") == "Chateau d'Ame, senor");
  CHECK(base::Decompose("é") == "e\u0301");
  CHECK(base::Compose("e\u0301") == "é");
  CHECK(base::EqualAnyCase("ÉTÉ", "été"));
  CHECK_FALSE(base::EqualAnyCase("été", "étés"));
  CHECK(base::ContainsLoosely("Le Château du Cœur", "CHATEAU DU COEUR"));
  CHECK_FALSE(base::ContainsLoosely("Château", "chateaux"));
}

TEST_CASE("names stand in a list as people expect") {
  std::vector<std::string> names{"Zoe",     "eau", "Éclair", "cote", "côté", "Cote",
                                 "7 nains", "_x",  "École",  "côte", "œuf",  "ode"};
  std::ranges::sort(names, [](auto& a, auto& b) { return base::CompareAlphabetically(a, b) < 0; });
  CHECK(base::Join(names, " ") == "_x 7 nains cote Cote côte côté eau Éclair École ode œuf Zoe");
}

TEST_CASE("trim, split, join, replace") {
  CHECK(base::Trim(" \u00A0\tune  tuile\u202F\n") == "une  tuile");
  CHECK(base::Trim(" \n") == "");
  CHECK(base::Split("p1_wakz_2", "_") == std::vector<std::string_view>{"p1", "wakz", "2"});
  CHECK(base::Split("", ",") == std::vector<std::string_view>{""});
  CHECK(base::Split("a,,", ",").size() == 3);
  CHECK(base::Replace("aXXbX", "X", "--") == "a----b--");
}

TEST_CASE("numbers as text") {
  struct Case {
    double value;
    std::string_view pattern, text;
  };
  for (auto [value, pattern, text] : {Case{0.1, "", "0.1"},
                                      {1e21, "", "1000000000000000000000"},
                                      {-0.0, "", "0"},
                                      {1234567, "N0", "1,234,567"},
                                      {123, "N0", "123"},
                                      {-123456.789, "N2", "-123,456.79"},
                                      {950, "#,0", "950"},
                                      {7, "D2", "07"},
                                      {-7, "D2", "-07"},
                                      {7, "00", "07"},
                                      {59.5, "0", "60"},
                                      {2.5, "F0", "3"},
                                      {1.005, "F2", "1.01"},
                                      {-0.001, "F2", "0.00"},
                                      {99.96, "0.#", "100"},
                                      {3.0, "0.0", "3.0"},
                                      {0.12349, "0.###", "0.123"},
                                      {0.5, "#.##", ".5"},
                                      {0, "0.##", "0"},
                                      {3.25, "what", "3.25"},
                                      {9.99, "F1", "10.0"}})
    CHECK_MESSAGE(base::FormatNumber(value, pattern) == text, value << " as " << pattern);
  CHECK(base::FormatNumber(12345.5, "N1", {.decimal = ",", .group = "\u202F"}) == "12\u202F345,5");
}

TEST_CASE("text as numbers") {
  CHECK(base::ParseNumber<int>(" +42 ") == 42);
  CHECK(base::ParseNumber<double>("-2.5e3") == -2500);
  for (std::string_view text : {"", "4x", "4.5", "+-4", "3000000000", "0x10"})
    CHECK_MESSAGE(!base::ParseNumber<int>(text), text);
}

TEST_CASE("composite formats take arguments by number and never throw") {
  CHECK(base::Format("{1}_{0:D2}_{0}", 7, "wakz") == "wakz_07_7");
  CHECK(base::Format("{0:00}:{1:00} x{2:0} {2:F2}", 4, 5, 0.1f * 3) == "04:05 x0 0.30");
  CHECK(base::Format("{0} ({{value}})", base::Name("Freeze")) == "Freeze ({value})");
  CHECK(base::Format("{0} {1} {2}", 638000000000000001, true, 0.1f) == "638000000000000001 True 0.1");
  CHECK(base::Format("{0:F2}", "text") == "text");
  for (std::string_view broken : {"{1}", "{", "}", "{0", "{x}", "{}", "{-1}", "a {0:Q} b"})
    CHECK_MESSAGE(base::Format(broken, 1) == broken, broken);
}
