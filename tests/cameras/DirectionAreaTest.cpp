/*
 * Checks two pure rules: which way an area makes the camera look depending on where the player
 * enters, and whether an hour lies in a weather range.
 */
#include "cameras/scripted/DirectionAreaService.h"
#include "cameras/weather/CameraFxService.h"

#include "support/Stage.h"

namespace Vantor {

using DirectionAreaTest = Stage;

// A box of 10 by 4 m that looks north.
TEST_F(DirectionAreaTest, EnteringAlongTheAreaLooksInTheDirectionOfEntry) {
    Content::Read("templates/area.txt", "{name: area, scale: [10, 1, 4], AreaChecker: {}, DirectionArea: {areaChecker: .}}");
    auto& area = Clone(Content::Get<DirectionArea>("area"));

    struct {
        Vector3 From;
        // Entering across the short side gives the direction of walking; entering from either end
        // gives the area's own forward.
        Vector2 Look;
    } cases[] = {{{0, 0, -3}, {0, 1}}, {{0, 0, 3}, {0, -1}}, {{-6, 0, 0}, {0, 1}}, {{6, 0, 0.5f}, {0, 1}}};

    for (const auto& [from, look] : cases) {
        Vector2 found = DirectionAreaService::CalculateDirectionXZ(area, from);
        EXPECT_LT(Distance(found, look), 0.001f) << from.x << " " << from.z;
    }
    // Height is ignored and the edge itself counts as inside.
    EXPECT_TRUE(area.Contains({5, 100, 2}));
    EXPECT_FALSE(area.Contains({5.1f, 0, 0}));
    area.GetObject().Get<AreaChecker>().SetEnabled(false);
    EXPECT_FALSE(area.Contains({}));
}

TEST(CameraFxTest, WeatherKnowsMidnight) {
    struct {
        Vector2 Range;
        float Hour;
        // The start belongs to the range and the end does not. A start later than the end runs
        // over midnight, and equal ends mean the whole day.
        bool IsInside;
    } cases[] = {{{22, 4}, 23, true}, {{22, 4}, 3, true}, {{22, 4}, 4, false}, {{6, 9}, 6, true}, {{6, 9}, 9, false}, {{5, 5}, 12, true}};

    for (const auto& [range, hour, isInside] : cases) EXPECT_EQ(CameraFxService::CheckTimeRange(hour, range), isInside) << hour;
}

} // namespace Vantor
