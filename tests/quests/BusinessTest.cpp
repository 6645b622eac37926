/*
 * Tests the flow that runs the steps of a business quest in turn, the angle by which the camera
 * swings at a spot, and the row of chests that fills up. For the flow, NotedStep writes each start
 * and stop into one text and takes its status from a variable of the test, so a text such as
 * "+a-a+b-b" tells the whole course.
 */
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuest.h"
#include "quests/business/UILocalQuestChestProgressView.h"

#include "support/Stage.h"

namespace Vantor {
namespace {

using Businesses = Stage;

// Writes its calls into a shared text, and reports the status that the test has set.
struct NotedStep final : Owner, ISegment {
    // Keeps references to the text and the status, so both must outlive the step. The steps of a
    // quest share one status.
    NotedStep(std::string& calls, QuestStatus& status, std::string name) : Calls(calls), Status(status), Name(std::move(name)) {}

    void Init() override {}

    void Start() override {
        Calls += "+" + Name;
        // Without this, b would begin with the Completed that has just ended a.
        Status = QuestStatus::Running;
    }

    void Stop() override { Calls += "-" + Name; }

    QuestStatus GetStatus() const override { return Status; }

    std::string& Calls;
    QuestStatus& Status;
    std::string Name;
};

TEST_F(Businesses, RetryOnlyTheFailedStepAndBeginAnewAfterARestart) {
    AddCity(1, 0);
    Boot();
    std::string calls;
    QuestStatus status{};
    auto flow = Make<LocalQuestFlow>();
    auto start = [&] {
        calls.clear();
        LocalQuest quest{.Id = "bakery"};
        for (const char* name : {"a", "b"}) quest.Segments.push_back(Make<NotedStep>(calls, status, name));
        return flow->StartRoutine(flow->Run(std::move(quest)));
    };

    RoutineHandle running = start();
    status = QuestStatus::Completed;
    Run(0.1f);
    EXPECT_EQ(flow->CurrentStatus(), QuestStatus::Running); // never Completed between two steps
    status = QuestStatus::Failed;
    // A failed step is stopped at once but tried again only after a pause: 0.9 seconds are too
    // short for it, 0.2 more bring the second "+b".
    Run(0.9f);
    EXPECT_EQ(calls, "+a-a+b-b");
    EXPECT_EQ(flow->CurrentStatus(), QuestStatus::Failed);
    Run(0.2f);
    running.Stop();
    EXPECT_EQ(calls, "+a-a+b-b+b-b");

    // A new run begins with a, although the last one was at b. Skipping stops a and leaves b
    // unstarted.
    start();
    flow->DebugSkipQuest();
    Run(0.1f);
    EXPECT_EQ(calls, "+a-a");
    EXPECT_EQ(flow->CurrentStatus(), QuestStatus::Completed);
}

TEST_F(Businesses, SwingTheCameraToItsMirrorImage) {
    for (float heading : {0.0f, 180.0f}) {
        Pose spot{{}, FromEuler({0, heading, 0})};
        // A camera in the spot's middle plane is its own mirror image, so there is nothing to
        // turn.
        EXPECT_NEAR(BusinessSpotService::CalculateAngleToRotate({0, 5, -9}, spot), 0, 0.1f);
        Vector3 camera{3, 5, -9};
        // From x = 3 to x = -3 at 9 behind the spot is a turn of about 37 degrees, twice the arc
        // tangent of 3/9. Both headings must give the same end.
        Vector3 end = FromEuler({0, BusinessSpotService::CalculateAngleToRotate(camera, spot), 0}) * camera;
        EXPECT_LT(Distance(end, {-3, 5, -9}), 0.01f);
    }
}

TEST_F(Businesses, FillAndShrinkTheChestRow) {
    AddCity(1, 0);
    Boot();
    auto& view = Clone(Content::Get<UILocalQuestChestProgressView>("chest_progress"));
    view.SetCurrentChestPointCount(1);
    view.TweenProgressFill(1, 0.2f);
    Run(0.3f);
    // The first is full from the count of 1, the second from the tween at index 1, which is over
    // after 0.2 seconds; the third is untouched.
    EXPECT_THAT((std::array{view.GetFill(0), view.GetFill(1), view.GetFill(2)}), testing::ElementsAre(1, 1, 0));

    RoutineHandle unlock = view.StartRoutine(view.SetUnlockStateRoutine());
    Run(0.2f);
    EXPECT_TRUE(unlock.IsRunning());
    Run(0.4f);
    EXPECT_FALSE(unlock.IsRunning());
}

} // namespace
} // namespace Vantor
