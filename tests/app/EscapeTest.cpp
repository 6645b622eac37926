/*
 * Checks the line of marks that leads the player to an anchor and shows by its colour how well the
 * player follows it. SetUp reads a path configuration with simple curves, and the test then moves
 * or turns the player, runs some frames and collects the marks anew. Marks takes active objects
 * only, so a hidden line counts as no marks.
 */
#include "app/escape/PrisonEscapePathUpdater.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

// The player escapes across the square, on foot in place of a car.
class EscapeTest : public PlayerStage {
protected:
    void SetUp() override {
        PlayerStage::SetUp();
        Problems problems = Content::Read("escape", R"(
            {name: escape_mark, SpriteRenderer: {}}
            {name: escape_line, SpritePathView: {spriteRendererPrefab: escape_mark, alphaCurve: [[0, 1], [1, 0]], spritesInterval: 2}}
            PrisonEscapePath {PathViewPrefab: escape_line, MaxLength: 9, MoveDeltaPredictCurve: [[0, 1], [10, 3]],
                ColorByFollowAccuracy: [[0, #FF0000], [1, #00FF00]],
                DirectionFollowAccuracy: [[0, 1], [90, 0]], DistanceFollowAccuracy: [[0, 1], [5, 0]]})");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    }

    static std::vector<SpriteRenderer*> Marks() {
        std::vector<SpritePathView*> lines;
        Scenes::FindAll(lines, Inactive::Skip);
        std::vector<SpriteRenderer*> marks;
        for (const SpritePathView* line : lines) line->GetObject().FindAllDown(marks, Inactive::Skip);
        return marks;
    }
};

TEST_F(EscapeTest, ALineLeadsTheWay) {
    Put({-15, 0, -19}); // near the edge, where the route starts
    Object& anchor = Object::Create("anchor", {{15, 0, -19}});
    auto guide = Make<PrisonEscapePathUpdater>(Me(), anchor, Content::Only<PrisonEscapePathConfig>());
    Me().GetObject().SetForward({1, 0, 0});
    guide->Run();
    Run(0.1f);
    std::vector<SpriteRenderer*> marks = Marks();
    // The marks are 2 m apart on at most 9 m, so they fit at 0, 2, 4, 6 and 8.
    ASSERT_GE(marks.size(), 5); // on 9 m
    for (size_t i = 1; i < marks.size(); ++i) {
        Vector3 step = marks[i]->GetObject().Position() - marks[i - 1]->GetObject().Position();
        EXPECT_GT(Dot(Normalize(step), {1, 0, 0}), 0.8f) << i;
        EXPECT_GT(Dot(marks[i]->GetObject().Up(), Normalize(step)), 0.99f);
        // The alpha curve falls from 1 to 0 along the line, so each mark is fainter than the one
        // before.
        EXPECT_LT(marks[i]->Tint.a, marks[i - 1]->Tint.a);
    }
    EXPECT_NEAR(marks[0]->GetObject().Position().y, 0.1f, 0.01f);
    Me().GetObject().SetPosition({-10, 0, -19}); // now on the route
    Run(0.1f);
    EXPECT_GT(Marks()[0]->Tint.g, 0.5f);

    // This is 180 degrees off the route, and the direction curve is already down to 0 at 90, which
    // gives pure red.
    Me().GetObject().SetForward({-1, 0, 0}); // the wrong way
    Run(0.1f);
    EXPECT_LT(Marks()[0]->Tint.g, 0.01f);
    guide->Stop();
    Run(0.1f);
    EXPECT_THAT(Marks(), testing::IsEmpty());
    // The same updater must be able to draw its line again after a stop.
    guide->Run();
    Run(0.1f);
    EXPECT_FALSE(Marks().empty());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
