/*
 * Builds small chapters from text and compares what `CheckStory` complains about with the expected
 * list. The level offers just the taxi and bo. Each chapter has a first quest that switches on
 * autosaving and the taxi, and a second, TWO, that holds the steps under test.
 */
#include "quests/world/StoryRules.h"

#include "platform/base/Reset.h"
#include "playtest/Kinds.h"
#include "quests/line/QuestConfig.h"

#include <gmock/gmock.h>

namespace Vantor {
namespace {

TEST(StoryRulesTest, FindsStepsThatWouldHangOrMisfire) {
    AddAllKinds();
    LevelIds ids;
    ids["QuestTransportSpawnPoint"].Add("taxi");
    ids["QuestNpcSpawnPoint"].Add("bo");
    auto check = [&](const std::string& steps) {
        ResetPlatform();
        std::string text =
            "Chapter {Id: one, Quests: [{Segments: [EnableGameStateAutoSave, SetEnabledTransportSpawn {Id: taxi, Enabled: true}]},"
            "{VisualName: TWO, Segments: [" +
            steps + "]}]}";
        EXPECT_THAT(Content::Read("quests/one.txt", text).Texts(), testing::IsEmpty());
        return CheckStory(std::array{&Content::Get<ChapterConfig>("one")}, ids);
    };
    const std::string speaks = "QuestNpcShowText {PointId: bo, IsShowing: true}";
    // The bare `QuestNpcShowText bo` between the two texts matters: without it, this story would
    // make the last slip below.
    EXPECT_THAT(check("GoToPointByCar taxi, " + speaks + ", QuestNpcShowText bo, " + speaks), testing::IsEmpty());

    const std::pair<std::string, std::string> slips[] = {
        {"ActivateStaticNpc taxi", "there is no QuestNpcSpawnPoint taxi"},
        {"CameraFlight roof", "there is no CameraAnchor roof"},
        {"CarTutorial taxi", "the driving lesson needs taxi requested before it, in the same quest"},
        {"SetEnabledTransportSpawn taxi, GoToPointByCar taxi", "taxi is driven but not requested"},
        {"EnableGameStateAutoSave", "saving is switched on twice"},
        {"PhoneCall", "a phone call has no text"},
        {speaks + ", " + speaks, "bo still shows an earlier text"},
    };
    // `ElementsAre` also fails on an extra complaint, so each slip must yield exactly one.
    for (const auto& [steps, mistake] : slips) EXPECT_THAT(check(steps), testing::ElementsAre("one, TWO: " + mistake));
}

} // namespace
} // namespace Vantor
