#include <gtest/gtest.h>

#include "platform/text/TextEdit.h"

namespace {

using platform::TextEdit;

// Plays keys on a text and shows the result: | is the cursor, [ ] the selection.
// < > steps, { } steps that select, ( ) steps by words, B backspace, D delete, W a word backwards, A all; others type.
std::string play(std::string_view text, std::string_view keys, std::size_t longest = 0) {
    TextEdit edit;
    edit.longest = longest;
    edit.setText(text);
    using Select = TextEdit::Select;
    for (char key : keys) switch (key) {
            case '<': edit.step(-1, false, Select::Nothing); break;
            case '>': edit.step(1, false, Select::Nothing); break;
            case '{': edit.step(-1, false, Select::Extend); break;
            case '}': edit.step(1, false, Select::Extend); break;
            case '(': edit.step(-1, true, Select::Nothing); break;
            case ')': edit.step(1, true, Select::Nothing); break;
            case 'B': edit.erase(-1); break;
            case 'D': edit.erase(1); break;
            case 'W': edit.erase(-1, true); break;
            case 'A': edit.selectAll(); break;
            default: edit.insert(std::string(1, key));
        }
    std::string shown = edit.text();
    if (edit.selected().empty()) return shown.insert(edit.cursor(), "|");
    shown.insert(edit.selectionEnd(), "]");
    return shown.insert(edit.selectionBegin(), "[");
}

TEST(TextEdit, DoesWhatTheKeysSay) {
    struct Case {
        const char *text, *keys, *result;
        std::size_t longest = 0;
    };
    for (auto [text, keys, result, longest] : {
             Case{"", "ab", "ab|"},
             Case{"abc", "<<x", "ax|bc"},
             Case{"abc", "{{x", "ax|"},
             Case{"abc", "{{<", "a|bc"},  // a step leaves the selection at its border
             Case{"abc", "{{>", "abc|"},
             Case{"Привет", "<BD", "Прив|"},
             Case{"e\u0301a\u0308", "B", "e\u0301|"},  // an accent goes with its letter
             Case{"👩‍👧x", "<B", "|x"},
             Case{"one two  three", "((B", "one|two  three"},
             Case{"one two", "W", "one |"},
             Case{"one two", "((>)", "one |two"},
             Case{"one", "A", "[one]"},
             Case{"one", "A7", "7|"},
             Case{"one", "<<<<B", "|one"},
             Case{"1234", "5", "1234|", 4},
             Case{"1234", "{5", "1235|", 4},
             Case{"12345", "", "123|", 3},
         })
        EXPECT_EQ(play(text, keys, longest), result) << text << " " << keys;
}

TEST(TextEdit, TakesOnlyTextFromTheClipboard) {
    TextEdit edit;
    EXPECT_TRUE(edit.insert("a\r\nb\x01\xFF\tc"));
    EXPECT_EQ(edit.text(), "a b c");
    edit.selectWord(3);
    EXPECT_EQ(edit.selected(), "b");
    EXPECT_FALSE(edit.insert("b"));
}

}  // namespace
