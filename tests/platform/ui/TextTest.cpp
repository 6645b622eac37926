/*
 * Checks how marked-up text is split into letters and measured. The tests go in at two levels:
 * Read calls ReadText for the size and tint of single letters, while Make puts a Label on a canvas
 * to ask for its plain text and preferred size. Both use a font size of 40, from which the
 * expected numbers follow.
 */
#include "CanvasStage.h"

#include "platform/ui/RichText.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

class TextTest : public testing::Test {
protected:
    Label& Make(std::string_view text) {
        auto& label = AddWidget<Label>(_canvas, "label", {}, {1000, 100});
        label.SetFontSize(40);
        label.SetText(text);
        return label;
    }

    static std::vector<Letter> Read(std::string_view text) {
        std::vector<Letter> letters;
        ReadText(text, 40, Typeface::Heavy, {}, letters);
        return letters;
    }

    // Declared before the canvas, because the initializer of the canvas calls it.
    CanvasStage _stage;
    Object& _canvas = _stage.AddCanvas();
};

TEST_F(TextTest, TagsAreTakenOutAndWhatIsNoneStays) {
    struct Case {
        const char *Text, *Plain;
    };

    for (const Case& test : {
             // Text keeps what was set, Plain drops the tags that were understood. Unknown names,
             // stray closing tags and bad values stay as letters.
             Case{"plain", "plain"},
             {"<color=#ff3000>RED</color> <b>bold</b>", "RED bold"},
             {"<color=green>a<size=60%>b</color>c</size>d", "abcd"}, // they overlap
             {"<i>never closed", "never closed"},
             {"a < b <int> </what> <color=nothing>", "a < b <int> </what> <color=nothing>"},
             {"one<br>two\nthree", "one\ntwo\nthree"},
             {"<sprite=2> 250", " 250"},
             {"<voffset=0.5em><size=30>+</size></voffset>9", "+9"},
             {"Žižkov – 5 €", "Žižkov – 5 €"}, // letters of two and three bytes
             {"", ""},
         }) {
        Label& label = Make(test.Text);
        EXPECT_EQ(label.Text(), test.Text);
        EXPECT_EQ(label.Plain(), test.Plain) << test.Text;
    }
}

TEST_F(TextTest, EachKindOfTagHasItsOwnStack) {
    // Percentages multiply the size in force: 60% of 40 is 24, and 50% of that is 12. The first
    // closing color tag ends only the inner color, so d is still 12 but has the tint of a again.
    std::vector<Letter> letters = Read("<color=#00B9EC>a<size=60%><color=#f6c01b80>b<size=50%>c</color>d</size>e</size>f</color>g");
    ASSERT_EQ(letters.size(), 7u);
    const float sizes[] = {40, 24, 12, 12, 24, 40, 40};
    for (size_t i = 0; i < 7; ++i) EXPECT_FLOAT_EQ(letters[i].Size, sizes[i]) << i;
    EXPECT_EQ(letters[3].Tint, letters[0].Tint);
    EXPECT_NEAR(letters[2].Tint->a, 0.5f, 0.01f);
    EXPECT_FALSE(letters[6].Tint);
}

TEST_F(TextTest, WidthsComeFromTheFontAndLinesBreakAtBlanks) {
    // Twice as large is twice as wide, and two labels side by side are as wide as one.
    float width = Make("Marble & sons").PreferredSize().x;
    EXPECT_NEAR(width, 40 * 6.4f, 40 * 0.8f);
    EXPECT_NEAR(Make("<size=200%>Marble & sons").PreferredSize().x, 2 * width, 0.05f);
    EXPECT_NEAR(Make("Marble ").PreferredSize().x + Make("& sons").PreferredSize().x, width, 0.05f);

    Label& label = Make("aaa bbb ccc");
    float line = label.PreferredSize().y;
    EXPECT_EQ(label.PreferredSize(label.PreferredSize().x).y, line); // fits into what was measured for it
    EXPECT_EQ(label.PreferredSize(label.PreferredSize().x - 1).y, 2 * line);
    // No blank lets a word of three letters break, so even a width of 1 gives one line per word.
    EXPECT_EQ(label.PreferredSize(1).y, 3 * line);
    // The empty line and the one after the last break count too, while an empty text has no height
    // at all.
    EXPECT_EQ(Make("aaa\n\nbbb\n").PreferredSize().y, 4 * line);
    EXPECT_EQ(Make("").PreferredSize(), Vector2());
}

} // namespace
