#include "Offscreen.h"

using namespace platform;

namespace {

struct TextLayoutTest : Offscreen {
    TextLayout layout;
    TextStyle style{.size = 20};

    std::size_t lines() { return layout.areas(0, 1000).size(); }
    std::size_t letters() { return layout.quads(graphics->fonts(), TextLayout::Face, style, 1).size(); }
};

TEST_F(TextLayoutTest, LinesEndAtBlanksAndWhereNothingElseHelps) {
    struct Case {
        const char* text;
        float width;
        std::size_t lines;
    };
    Fonts& fonts = start().fonts();
    layout.set(fonts, "five jewels", style);
    float two = layout.size().x;
    layout.set(fonts, "\u4f60\u597d", style);
    float twoSigns = layout.size().x;
    const Case cases[] = {
        {"five jewels", 0, 1},
        {"five jewels", two + 1, 1},
        {"five jewels   ", two + 1, 1},  // blanks may hang over the edge
        {"five jewels", two - 1, 2},
        {"five\njewels\n", two * 3, 2},
        {"five jewels five jewels", two + 1, 2},
        {"fivejewelsfivejewels", two + 1, 2},
        {"\u4f60\u597d\u4f60\u597d\u4f60\u597d", twoSigns + 1, 3},  // no blanks, but may be broken anywhere
    };
    for (const Case& one : cases) {
        layout.set(fonts, one.text, style, one.width);
        EXPECT_EQ(lines(), one.lines) << one.text;
        for (const Rect& area : layout.areas(0, 1000))
            EXPECT_LE(area.width, one.width > 0 ? one.width + 20 : 1000) << one.text;
    }
}

TEST_F(TextLayoutTest, CentredLinesLeaveNoWordAloneOnTheLast) {
    Fonts& fonts = start().fonts();
    layout.set(fonts, "gem gem gem gem gem", style);
    const float five = layout.size().x;
    style.align = Align::Centre;
    layout.set(fonts, "gem gem gem gem gem gem", style, five + 1);
    const std::vector<Rect> areas = layout.areas(0, 1000);
    ASSERT_EQ(areas.size(), 2u);
    EXPECT_NEAR(areas[0].width, areas[1].width, 1);
    EXPECT_NEAR(areas[1].centre().x, five / 2, 1);
}

TEST_F(TextLayoutTest, TagsChangeLettersAndOthersStay) {
    Fonts& fonts = start().fonts();
    layout.set(fonts, "<b>a</b><size=40><color=#ff0000>b</size></color>c", style);
    EXPECT_EQ(letters(), 3u);
    ASSERT_EQ(layout.colours().size(), 1u);
    EXPECT_EQ(layout.colours()[0], (Colour{1, 0, 0, 1}));
    EXPECT_GT(layout.size().y, 40);
    for (const char* text : {"1 < 2 > 1", "<i>x</i>", "<color=red>", "</b>", "<", "<size=>"}) {
        layout.set(fonts, text, style);
        std::string all = text;
        std::erase(all, ' ');
        EXPECT_EQ(letters(), all.size()) << text;
    }
}

TEST_F(TextLayoutTest, LettersShrinkUntilTheTextFits) {
    Fonts& fonts = start().fonts();
    style.size = 60;
    layout.fit(fonts, "Congratulations, champion", style, {200, 60}, 8);
    EXPECT_LE(layout.size().y, 60);
    EXPECT_LT(layout.fontSize(), 40);
    EXPECT_GT(layout.fontSize(), 15);
    layout.fit(fonts, "Go", style, {200, 100}, 8);
    EXPECT_EQ(layout.fontSize(), 60);
    layout.fit(fonts, "Far too much for so small a place", style, {30, 10}, 8);
    EXPECT_NEAR(layout.fontSize(), 8, 0.1);
}

// A finger that touches where the cursor stands finds the same place again.
TEST_F(TextLayoutTest, TheCursorStandsBetweenTheLetters) {
    Fonts& fonts = start().fonts();
    for (const char* text : {"ab cd", "niño", "שלום", "ab שלום cd", "one two three"}) {
        layout.set(fonts, text, style, 60);
        std::string_view rest = text;
        for (std::size_t place = 0; place < rest.size(); ++place) {
            if ((rest[place] & 0xC0) == 0x80) continue;                         // within a letter
            if (rest == "ab שלום cd" && (place == 3 || place == 11)) continue;  // two places share the edge
            EXPECT_EQ(layout.placeAt(layout.cursor(place).centre()), place) << text;
        }
    }
    layout.set(fonts, "שלום", style);
    EXPECT_GT(layout.cursor(0).x, layout.cursor(8).x);
    layout.set(fonts, "", style);
    EXPECT_EQ(layout.placeAt({5, -5}), 0u);
    EXPECT_GT(layout.cursor(0).height, 0);
}

// The first file of the list has no Greek or Hebrew; the letters must come from the next one and not be boxes.
TEST_F(TextLayoutTest, LettersComeFromTheFirstFontThatHasThem) {
    Fonts& fonts = start().fonts();
    const Fonts::Font& font = fonts.font("text", false);
    std::uint8_t latin = fonts.faceFor(font, U'a', 255), hebrew = fonts.faceFor(font, U'ש', 255);
    EXPECT_EQ(latin, font.faces[0]);
    EXPECT_NE(hebrew, latin);
    EXPECT_EQ(fonts.faceFor(font, U' ', hebrew), hebrew) << "a blank stays with the word before it";
    EXPECT_EQ(&fonts.font("nobody knows it", false), &font);
}

// Screens are laid out for these widths, and releases of Debian have the letters in different files.
TEST_F(TextLayoutTest, TextIsAsWideOnEveryMachine) {
    struct Case {
        const char* font;
        bool isBold;
        float width;
    };
    Fonts& fonts = start().fonts();
    for (const Case& one :
         {Case{"text", false, 7988}, {"text", true, 8218}, {"title", false, 8378}, {"desk", false, 7750}}) {
        style = {.font = one.font, .size = 1000, .bold = one.isBold};
        layout.set(fonts, "How old are you?", style);
        EXPECT_NEAR(layout.size().x, one.width, 1) << one.font;
    }
}

TEST_F(TextLayoutTest, AFontThatIsNotInstalledIsAnErrorUnlessItHasAnEqual) {
    put("fonts.json", R"({"folders": ["/nowhere"], "fonts": {"text": {"regular": ["none.ttf"]}}})");
    EXPECT_THROW(start(), std::runtime_error);
    put("fonts.json", R"({"folders": ["/usr/share/fonts/truetype"], "fonts": {"text": {"regular": ["none.ttf"]}},
                          "equals": {"none.ttf": {"file": "dejavu/DejaVuSans.ttf"}}})");
    EXPECT_NO_THROW(start());
}

}  // namespace
