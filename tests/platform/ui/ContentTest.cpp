/*
 * Reads widgets and sprites from content text and checks what becomes of them. The first test
 * parses a small template, clones it below a canvas and compares places, sizes and references with
 * the text. The second reads the sprite file of the game, has the sprites painted and counts the
 * visible pixels of each in the shared sheet.
 */
#include "CanvasStage.h"

#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Sheet.h"
#include "platform/ui/SpriteConfig.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;
using testing::IsEmpty;

namespace {

constexpr std::string_view Widgets = R"(
Sprite {Id: dot, Size: 20, Shapes: [{Size: 20, Corner: 10, Fill: #FF0000}]}
{name: quest_row, size: [520, 96], AlphaGroup: {Alpha: 0.5}, children: [
    {name: panel, fill: [10, 0], Image: dot},
    {name: title, at: top_left, offset: [200, -24], size: [360, 40], Label: {Text: "CLEAR THE YARD", FontSize: 30}},
    {name: notify, at: top_right, size: 30, active: false, Image: {Sprite: dot, Color: #00FF00}},
    {name: list, ScrollView: {Content: rows, Viewport: .}, children: [{name: rows, LayoutGroup: {Rule: {Kind: Row}}}]},
    {name: plain},
]}
)";

TEST(UiContentTest, WidgetsAreWrittenByCornerOffsetAndSize) {
    CanvasStage stage;
    Problems problems = Content::Read("templates/widgets.txt", Widgets);
    ASSERT_THAT(problems.Texts(), IsEmpty());
    Object& row = Clone(Content::Get<Object>("quest_row"), &stage.AddCanvas());
    EXPECT_EQ(row.Get<Rectangle>().Size(), Vector2(520, 96));
    EXPECT_EQ(row.Get<AlphaGroup>().Alpha(), 0.5f);
    // The fill of [10, 0] leaves 10 free on the left and right: 520 - 20 = 500.
    EXPECT_EQ(row.FindChild("panel")->Get<Rectangle>().Size(), Vector2(500, 96));
    EXPECT_EQ(row.FindChild("panel")->Get<Image>().GetSprite()->PixelSize, Vector2(20));

    const Object& title = *row.FindChild("title");
    EXPECT_EQ(title.Get<Label>().Text(), "CLEAR THE YARD");
    // Measured from the centre of the 520 by 96 row, its upper left corner is (-260, 48); the
    // offset (200, -24) leads to (-60, 24).
    EXPECT_EQ(title.LocalPosition(), Vector3(-60, 24, 0));
    EXPECT_EQ(row.FindChild("notify")->Get<Rectangle>().AnchorMin(), Vector2(1));
    // The reference is given by name, ahead of the child that bears it, and must still be resolved
    // within the clone.
    EXPECT_EQ(row.FindChild("list")->Get<ScrollView>().Content->GetObject().Name(), "rows");
    EXPECT_NE(row.FindChild("plain")->Find<Rectangle>(), nullptr);
}

TEST(UiContentTest, TheGamesSpritesAreDrawn) {
    AddUiKindsOnce();
    Problems problems = Content::Read("ui/sprites.txt", Files::Read("content/ui/sprites.txt"));
    ASSERT_THAT(problems.Texts(), IsEmpty());
    std::vector<std::shared_ptr<const Sprite>> sprites;
    // Sprites are looked up before PaintSprites runs, and the shared pointers hold them until
    // their pixels are counted.
    for (const SpriteConfig* config : Content::All<SpriteConfig>()) sprites.push_back(FindSprite(config->Id));
    PaintSprites();
    for (const auto& sprite : sprites) {
        // InSheet is a share of the sheet, so multiplying by its side gives pixels.
        Vector2 from = sprite->InSheet.Min * Sheet::Side, to = from + sprite->InSheet.Size * Sheet::Side;
        int seen = 0;
        for (int y = int(from.y); y < int(to.y); ++y) {
            // Four bytes a pixel with the opacity last: the pixel at x 2 in row 0 has it at byte
            // 11. Faint ones, up to 25 of 255, do not count.
            for (int x = int(from.x); x < int(to.x); ++x) seen += Pictures().Pixels()[(y * Sheet::Side + x) * 4 + 3] > 25;
        }
        EXPECT_GT(seen, 500) << sprite->Name;
    }
}

} // namespace
