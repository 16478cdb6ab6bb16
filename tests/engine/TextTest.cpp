/*
 * Checks the way of a text from marked-up string to arranged glyphs: parsing and escaping marks,
 * breaking lines, finding letters, measuring and shortening. Most tests go through one helper that
 * parses, sets the font and arranges at a fixed size. Widths to break or cut at are measured with
 * that same helper, so the expectations don't depend on the font's measures.
 */
#include "engine/text/TextLayout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class Texts : public EngineTest {
protected:
    // With a width of 0 nothing is broken for lack of room, which is how the tests measure a text
    // on one line.
    static TextLayout Lay(const std::string& text, float width = 0, const std::string& font = "Text") {
        TextLayout layout;
        layout.SetText(RichText::Parse(text), font);
        layout.Arrange(40, width);
        return layout;
    }
    // A line's start and stop count UTF-16 units of the parsed text, without its marks, and stop
    // is exclusive.
    static std::vector<std::string> Lines(const TextLayout& layout) {
        std::vector<std::string> lines;
        for (const auto& line : layout.Lines())
            lines.push_back(ToUtf8(layout.Text().text.substr(line.start, line.stop - line.start)));
        return lines;
    }
};

}  // namespace

TEST_F(Texts, BreakWhereTheirScriptAllowsIt) {
    using Lines = std::vector<std::string>;
    float word = Lay("block by").Size().x;
    // Needs this-> because the alias Lines above hides the method. The blank at the break belongs
    // to neither line.
    EXPECT_EQ(this->Lines(Lay("block by block", word)), (Lines{"block by", "block"}));
    EXPECT_EQ(this->Lines(Lay("a\n\nb ")), (Lines{"a", "", "b"}));
    EXPECT_EQ(this->Lines(Lay("abcdef", Lay("abc").Size().x)).front(), "abc") << "a word without a break is cut";
    // No spaces: a dictionary knows the words.
    auto thai = this->Lines(Lay("สร้างโลกของคุณ", Lay("สร้างโลกของ").Size().x));
    EXPECT_EQ(thai, (Lines{"สร้างโลกของ", "คุณ"}));
    EXPECT_EQ(this->Lines(Lay("建造世界", Lay("建造世").Size().x)), (Lines{"建造世", "界"}));
}

TEST_F(Texts, EveryScriptHasItsLetters) {
    for (const char* text : {"Ironholm", "Построй", "thế giới", "العالم", "สร้าง", "세계", "世界", "ğüşİ"}) {
        auto layout = Lay(text);
        EXPECT_FALSE(layout.Glyphs().empty());
        // Glyph 0 is what a font shows for a character it lacks.
        for (const auto& glyph : layout.Glyphs()) EXPECT_NE(glyph.id, 0u) << text;
    }
    auto arabic = Lay("مرحبا 20");
    EXPECT_TRUE(arabic.RightToLeft());
    // Places count in reading order, so in a text from right to left the first caret lies further
    // right than a later one.
    EXPECT_GT(arabic.CaretAt(0).x, arabic.CaretAt(6).x);
    EXPECT_LT(Lay("لا").Glyphs().size(), 3u) << "letters join";
}

TEST_F(Texts, FollowMarksButNotThoseOfStrangers) {
    RichText rich = RichText::Parse("a<color=#FF0000>b</color>c <color=nocolour>d <b>");
    EXPECT_EQ(ToUtf8(rich.text), "abc <color=nocolour>d <b>");
    ASSERT_EQ(rich.colors.size(), 1u);
    // The parsed text begins with "abc", so the b covers 1 up to, but not including, 2.
    EXPECT_EQ(rich.colors[0].start, 1);
    EXPECT_EQ(rich.colors[0].end, 2);
    // Each would be a mark or look like one. Escaped, it must neither end the yellow around it nor
    // add a colour or picture, so the single colour reaches to the end of the text.
    for (const char* foreign : {"<color=red>x</color>", "<COLOR=red>x", "<sprite=1>", "<3 a<b"}) {
        RichText escaped = RichText::Parse("<color=yellow>" + Escape(foreign) + "</color>");
        ASSERT_EQ(escaped.colors.size(), 1u) << foreign;
        EXPECT_EQ(escaped.colors[0].end, static_cast<int>(escaped.text.size())) << foreign;
        EXPECT_TRUE(escaped.pictures.empty());
    }
    EXPECT_EQ(Escape("<3 is a heart"), "<3 is a heart");
    // The byte ff is never valid in UTF-8 and becomes the replacement character. The literal is
    // split because the b would otherwise be read as another hex digit of the escape.
    EXPECT_EQ(ToUtf8(ToUtf16("a\xff"
                             "b")),
              "a\uFFFD"
              "b");
}

TEST_F(Texts, TakeTheRoomTheyPrefer) {
    auto canvas = SceneObject::CreateRect("Canvas")->AddComponent<Canvas>();
    auto text = SceneObject::CreateRect("Text", &canvas->GetTransform())->AddComponent<Text>();
    // Marks count as plain letters until SetRich, so the preferred width shrinks there.
    text->SetText("<color=red>100</color>");
    EXPECT_EQ(text->GetText(), "<color=red>100</color>");
    float plain = text->PreferredSize().x;
    text->SetRich(true);
    EXPECT_LT(text->PreferredSize().x, plain) << "marks are no letters";
    Vector2 size = text->PreferredSize();
    text->GetRectTransform()->SetSizeDelta(size);
    EXPECT_EQ(text->Arranged().Lines().size(), 1u) << "fits into what it asked for";
    // Half the width needs at least two lines, hence more than one and a half times the height.
    EXPECT_GT(text->PreferredSize(size.x / 2).y, size.y * 1.5f);
}

TEST_F(Texts, AreCutToTheLongestThatFits) {
    const float room = Lay("abcdef…").Size().x;
    const auto cut = [&](const std::string& text) {
        TextLayout layout = Lay(text);
        layout.Shorten(room, 1);
        // The small allowance is for rounding in the sum of widths.
        EXPECT_LE(layout.Size().x, room + 0.01f);
        return ToUtf8(layout.Text().text);
    };
    EXPECT_EQ(cut("abcdefghijkl"), "abcdef…");
    EXPECT_EQ(cut("abcde fghijkl"), "abcde…") << "no blank before the dots";
    const auto start = std::chrono::steady_clock::now();
    // 20,006 letters: the search for the cut must not become slow with the length of the text.
    EXPECT_EQ(cut("abcdef" + std::string(20'000, 'x')), "abcdef…");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3)) << "a stranger's name";
}

// An unknown font yields no glyphs and no width, but the line keeps its height. The two failed
// opens, of an absent file and of this source file, bring the errors to three.
TEST_F(Texts, MissingFontsLeaveEmptyRoom) {
    auto layout = Lay("text", 0, "Nonsense");
    EXPECT_TRUE(layout.Glyphs().empty());
    EXPECT_EQ(layout.Size().x, 0);
    EXPECT_GT(layout.Size().y, 0);
    EXPECT_FALSE(FontFace::Open("Nowhere.ttf", {"/"}));
    EXPECT_FALSE(FontFace::Open("TextTest.cpp", {std::string(SOURCE_ASSETS) + "/../tests/engine"})) << "no font at all";
    ExpectErrors(3);
}
