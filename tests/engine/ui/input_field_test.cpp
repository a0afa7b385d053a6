// Texts that players write.
#include <doctest/doctest.h>

#include "engine/graphics/window.h"
#include "engine/ui/desk.h"
#include "engine/ui/input_field.h"

using namespace engine;

namespace {

// Shows caret and selection as "Bon|jour" or "B[onj|our".
std::string Show(const TextEditor& editor) {
  std::u32string text = editor.Letters();
  if (editor.HasSelection()) {
    // The later mark goes in first, as the earlier one would shift its index. The bar stands at
    // the caret, the bracket at the other end of the selection.
    text.insert(editor.To(), editor.Caret() > editor.Anchor() ? U"|" : U"[");
    text.insert(editor.From(), editor.Caret() > editor.Anchor() ? U"[" : U"|");
  } else {
    text.insert(editor.Caret(), U"|");
  }
  std::string shown;
  // Letters other than é are cut to one byte, so the expected strings can hold just ASCII and é.
  for (char32_t letter : text) shown += letter == U'é' ? std::string("é") : std::string(1, static_cast<char>(letter));
  return shown;
}

constexpr const char* field =
    R"(<picture inputField="yes" size="120 40" label="words" placeholder="hint" clip="rectangle">
    <text id="hint" inset="0">Nom</text><text id="words" inset="0" size="20"/></picture>)";

}  // namespace

TEST_CASE("writing, erasing and selecting by letters and words") {
  TextEditor editor;
  // Runs the edit, then shows the outcome, so each check reads as a step with its result.
  auto after = [&](auto edit) { return edit(), Show(editor); };
  CHECK(after([&] { editor.Write("le bon roi"); }) == "le bon roi|");
  CHECK(after([&] { editor.MoveWord(-1, false); }) == "le bon |roi");
  CHECK(after([&] { editor.MoveWord(-1, true); }) == "le |bon [roi");
  // Moving right without selecting goes to the right end of the selection, not one letter on from
  // the caret.
  CHECK(after([&] { editor.Move(1, false); }) == "le bon |roi");
  CHECK(after([&] { editor.EraseWord(-1); }) == "le |roi");
  CHECK(after([&] { editor.Erase(1); }) == "le |oi");
  CHECK(after([&] { editor.SelectWord(4); }) == "le [oi|");
  // The selected "oi" is replaced, and the line break is dropped, as this editor holds one line.
  CHECK(after([&] { editor.Write("pré\n!"); }) == "le pré!|");
  CHECK(after([&] { editor.SelectAll(); }) == "[le pré!|");
  CHECK(after([&] { editor.Erase(-1); }) == "|");
  editor.Write("a❤️👍🏽");  // each is two signs
  // Erasing and moving must treat a sign and its modifier as one letter. The thumb goes, the caret
  // passes the heart, the "a" goes, and one Erase then removes the whole heart. Show cannot spell
  // the heart, hence starts_with.
  CHECK(after([&] { editor.Erase(-1), editor.Move(-1, false), editor.Erase(-1); }).starts_with("|"));
  CHECK(after([&] { editor.Erase(1); }) == "|");
  editor.Write("a ❤️");
  CHECK(after([&] { editor.EraseWord(-1); }) == "|");
  editor.Write("❤️");
  // Index 1 lies inside the heart, between its two signs. No half of it may remain.
  CHECK(after([&] { editor.MoveTo(1, false), editor.Erase(-1); }) == "|");
  editor.limit = 4;
  CHECK(after([&] { editor.Write("abcdef"); }) == "abcd|");
  editor.MoveTo(2, true);
  // The selected "cd" makes room first, so two of the three letters fit within the limit of 4.
  CHECK(after([&] { editor.Write("xyz"); }) == "abxy|");
  CHECK(after([&] { editor.SetText("a"); }) == "a|");
}

TEST_CASE("a field takes what is typed while it has the focus") {
  Desk desk(field);
  auto& input = desk.Get<InputField>();
  std::string heard;
  input.changed.Connect([&](const std::string& text) { heard += text + " "; });
  input.submitted.Connect([&](const std::string& text) { heard += "!" + text; });
  input.left.Connect([&] { heard += " left"; });
  desk.Type("x");
  CHECK(input.text == "");
  CHECK(IsActive(input.placeholder));
  desk.Click({100, 50});
  CHECK(input.IsFocused());
  desk.Type("Léa");
  desk.Hit(Key::Backspace);
  CHECK(heard == "Léa Lé ");
  CHECK(input.label->text == "Lé");
  CHECK_FALSE(IsActive(input.placeholder));
  // Text set by code reaches the label in the next frame but is not heard as a change.
  SetText(input, "Wakz");
  desk.Run();
  CHECK(input.label->text == "Wakz");
  CHECK(heard == "Léa Lé ");
  desk.Hit(Key::Enter);
  CHECK(input.IsFocused());  // whoever else listens to Enter sees it so
  desk.Run();
  CHECK_FALSE(input.IsFocused());
  CHECK(heard == "Léa Lé !Wakz left");
}

TEST_CASE("Escape belongs to the field that has the focus, for one frame") {
  Desk desk(field);
  auto& input = desk.Get<InputField>();
  input.Focus();
  desk.Hit(Key::Escape);
  // The field is still selected after the frame that brought Escape, so others can tell whose key
  // it was. By the end of the next frame it has let go.
  CHECK(Selected(desk.world) == &input);
  desk.Hit(Key::Escape);
  CHECK(Selected(desk.world) == nullptr);
}

TEST_CASE("passwords show dots and are not copied; the rest is cut and pasted") {
  // SDL reads the variable when its video starts, so it must be set before the window opens. The
  // test then needs no display.
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  auto window = Window::Open("test", 200, 100);
  Desk desk(field);
  auto& input = desk.Get<InputField>();
  input.Focus();
  desk.Type("secret");
  input.SelectRange(0, 3);
  input.Cut();
  CHECK(input.text == "ret");
  input.Paste();
  // After the cut the caret stands before "ret", and each paste puts "sec" there and moves on.
  input.Paste();
  CHECK(input.text == "secsecret");
  // Emptying the clipboard first makes sure that the last check sees what Copy did and not the
  // earlier "sec".
  SetClipboard("");
  input.isPassword = true;
  input.Set("été");
  // One dot per letter, not per byte: "été" takes five bytes in UTF-8.
  CHECK(input.label->text == "•••");
  input.SelectAll();
  input.Copy();
  CHECK(Clipboard() == "");
}

TEST_CASE("the text moves under its frame so that the caret stays in view") {
  Desk desk(field);
  auto& input = desk.Get<InputField>();
  input.Focus();
  desk.Type("un nom beaucoup trop long pour ce petit cadre");
  desk.Run();
  // The caret's place within the field, counted from its middle. The field is 120 wide, so its
  // edges are at -60 and 60.
  auto caret = [&] {
    return input.label->Layout().CaretAt(input.Editor().Caret()).x + input.label->transform().LocalPosition().x;
  };
  CHECK(caret() <= 60);
  // Less than 10 from the right edge: the text moves no further than it needs to.
  CHECK(caret() > 50);
  desk.Hit(Key::Home);
  desk.Run();
  CHECK(caret() >= -60);
  CHECK(caret() < -50);
  // The field begins at x = 40 on the screen, so this drag starts close to its left edge and
  // selects across the shifted text.
  desk.Press({45, 50});
  desk.Move({100, 50});
  CHECK(input.Editor().HasSelection());
}

TEST_CASE("several lines: Enter breaks them, arrows go up and down") {
  Desk desk(field);
  auto& input = desk.Get<InputField>();
  input.isMultiline = true;
  input.Focus();
  desk.Type("abcd");
  desk.Hit(Key::Enter);
  desk.Type("efgh");
  CHECK(input.text == "abcd\nefgh");
  // Up keeps the column, from the end of the second line to the end of the first. Home and End
  // then stay within the caret's line.
  desk.Hit(Key::Up);
  CHECK(Show(input.Editor()) == "abcd|\nefgh");
  desk.Hit(Key::Home);
  desk.Hit(Key::Down);
  CHECK(Show(input.Editor()) == "abcd\n|efgh");
  desk.Hit(Key::End);
  CHECK(Show(input.Editor()) == "abcd\nefgh|");
}
