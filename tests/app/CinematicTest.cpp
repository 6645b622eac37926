/*
 * Plays a film of two parts, described as text, and checks skipping, stopping halfway, the dialog
 * windows and the components that serve a film. The fixture adds the film to the stage, and its
 * helpers start playback as a routine, find the film's objects by path and reach the saved player
 * state. Tests that play drive time with Run and then read timelines, labels or active flags. The
 * component test never starts the film and calls the components on its objects directly.
 */
#include "app/cinematics/TimelineCinematicSequence.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "core/services/CoroutineHost.h"
#include "platform/view/Mesh.h"
#include "support/PlayerStage.h"
#include "world/day_night/DayNightCycleProvider.h"

namespace Vantor {

namespace {

class CinematicTest : public PlayerStage {
protected:
    // Both parts last 2 s. The first has a single marker at 1.8, while the second lists 1.8 before
    // 1, so skipping can't rely on the markers being sorted.
    std::string MoreThings() const override {
        return R"({name: film, TimelineCinematicSequence: {id: test, parts: [first, last]}, children: [
            {name: first, from: film_shot, TimelinePlayer: {Timeline: {Duration: 2, Markers: [1.8]}},
                TimelineCinematicPart: {cinematicPlayerSkins: [
                    {Gender: Male, CinematicPlayerSkin: stage/man}, {Gender: Female, CinematicPlayerSkin: stage/woman}]},
                set: {stage: {children: [{name: man, from: film_double_man}, {name: woman, from: film_double_woman}]},
                    cinematicDialogs: {UICinematicDialogs: {dialogAssets: [harbor_news, harbor_answer]}}}},
            {name: last, from: film_shot, TimelinePlayer: {Timeline: {Duration: 2, Markers: [1.8, 1]}}},
            {name: props, ChangeDayTime: {targetTime: 23, transitionDuration: 1}, CinematicLodGroupController: {},
                CrewCinematicActivator: {crewMemberObjects: [{MemberId: sam, ActivateObjects: [sam]}]},
                PresentationCommandsPlayer: {activeCommands: [DelayPresentationCommand {DelayTime: 1}, ShowBlackScreenCommand {}]},
                AnnouncerController: {announcerParent: screen, announcerPrefabs: [business_announcer]},
                children: [{name: sam}, {name: screen, Canvas: {}}, {name: tower, MeshRenderer: {Mesh: Box}, CinematicLodGroupMarker: {}}]},
        ]})";
    }

    static TimelineCinematicService& Films() { return Services::Get<TimelineCinematicService>(); }

    // The path starts below the film's root object. It must name an existing object, because the
    // result is dereferenced without a check.
    static Object& At(std::string_view path) { return *Films().FindTimelineObject("test").FindChild(path); }

    // The id is captured by value because the routine goes on after this function has returned.
    // The hold is a local of the routine, so it lasts as long as the routine's body does.
    static RoutineHandle Play(std::string id = "test") {
        return Services::Get<CoroutineHost>().StartRoutine([id]() -> Routine {
            Undo hold = TimelineCinematicService::HoldPlay();
            co_await Films().PlayCinematic(id, true, false);
        });
    }

    static bool IsBlack() { return Services::Get<LoadingViewService>().IsBlackScreenActive(); }

    static PlayerState& Saved() { return Services::Get<GameStateService>().GetGameState().PlayerState; }
};

TEST_F(CinematicTest, SkipsJumpToMarkersButNotIntoTheLastFade) {
    Play();
    Run(0.2f);
    // At 0.2 s the next marker is 1.8, and the skip lands on it exactly. The half second that
    // follows carries the 2 s part over its end, and the change to the second part must not leave
    // the screen black.
    At("first").Get<TimelineCinematicPart>().NextTimeMarker();
    EXPECT_DOUBLE_EQ(At("first").Get<TimelinePlayer>().Time(), 1.8);
    Run(0.5f);
    EXPECT_FALSE(IsBlack());
    // The first skip goes to the marker at 1. The second one must stay there, although 1.8 is
    // still ahead, because this is the last part.
    for (int skip = 0; skip < 2; ++skip) {
        At("last").Get<TimelineCinematicPart>().NextTimeMarker();
        EXPECT_DOUBLE_EQ(At("last").Get<TimelinePlayer>().Time(), 1);
    }
    // The timeline stands at 1 of 2 s, so a limit of 0.9 s passes only if the film reports its end
    // before the timeline has run out.
    EXPECT_TRUE(RunUntil([] { return !Films().IsPlayingCinematic(); }, 0.9f));
    EXPECT_TRUE(IsBlack());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(CinematicTest, AStoppedOrUnknownFilmGivesPlayBack) {
    // Set before the film starts, so that the part shows the woman's double and leaves the man's
    // off.
    Saved().Gender = CharacterGender::Female;
    RoutineHandle film = Play();
    Run(0.5f);
    EXPECT_TRUE(At("first/stage/woman").IsActiveSelf());
    EXPECT_FALSE(At("first/stage/man").IsActiveSelf());
    EXPECT_FALSE(Me().GetObject().IsActiveSelf());
    // No frame runs between the stop and the checks, so everything that the film switched on must
    // be off again at once.
    film.Stop();
    EXPECT_FALSE(Films().IsPlayingCinematic());
    for (const char* path : {"first/stage", "first/cinematicDialogs", "first/rig/cinematicCamera"})
        EXPECT_FALSE(At(path).IsActiveSelf()) << path;
    EXPECT_THAT(Errors, testing::IsEmpty());

    Play("unknown");
    Run(0.1f);
    EXPECT_THAT(Errors, testing::ElementsAre(testing::HasSubstr("no cinematic unknown")));
    EXPECT_FALSE(Films().IsPlayingCinematic());
    // Walking and dying both work again, which shows that the failed start left neither the input
    // nor the player's health blocked.
    Hold({0, 1}, 1);
    EXPECT_GT(Speed(), 2);
    Units().TakeDamage({.Receiver = Me(), .Damage = 1000});
    EXPECT_TRUE(Units().IsDead(Me()));
}

TEST_F(CinematicTest, LinesNameThePlayerAndUnknownSpeakersUseTheFirstWindow) {
    Play();
    auto& dialogs = At("first/cinematicDialogs").Get<UICinematicDialogs>();
    dialogs.NextItem();
    dialogs.ShowDialog();
    Run(1.5f);
    EXPECT_EQ(At("first/cinematicDialogs/friend/image/name").Get<Label>().Text(), "DOCKER");
    EXPECT_THAT(std::string(At("first/cinematicDialogs/friend/text").Get<Label>().Text()), testing::HasSubstr("That's ADA."));
    Saved().PlayerName = "";
    // The next dialog speaks through the player's window, so the friend's window from the lines
    // before has to be hidden.
    dialogs.NextDialog();
    dialogs.ShowDialog();
    EXPECT_FALSE(At("first/cinematicDialogs/friend").IsActiveSelf());
    EXPECT_EQ(At("first/cinematicDialogs/player/image/name").Get<Label>().Text(), "Player");
}

TEST_F(CinematicTest, TimelineComponentsDoTheirJobs) {
    Object& props = At("props");
    props.Get<CrewCinematicActivator>().SetEnabledCrewMember("sam", false);
    EXPECT_FALSE(At("props/sam").IsActiveSelf());

    auto& tower = At("props/tower").Get<MeshRenderer>();
    // Far is set on a copy and points to the original mesh. Set on the original, it would point to
    // itself.
    auto mesh = tower.GetMesh()->Copy();
    mesh->Far = tower.GetMesh();
    tower.SetMesh(mesh);
    // The second false checks that disabling twice doesn't lose the Far mesh, which the final true
    // has to bring back.
    for (bool isEnabled : {false, false, true}) {
        props.Get<CinematicLodGroupController>().SetLodGroupsEnabled(isEnabled);
        EXPECT_EQ(tower.GetMesh()->Far != nullptr, isEnabled);
    }

    // Inactive objects count too, so this turns false only when the announcer is gone and not when
    // it is merely hidden.
    auto hasAnnouncer = [] { return At("props/screen").FindDown<UIAnimatorAnnouncer>(Inactive::Include) != nullptr; };
    props.Get<AnnouncerController>().Show(0);
    EXPECT_TRUE(hasAnnouncer());
    EXPECT_TRUE(RunUntil([&] { return !hasAnnouncer(); }, 10));

    // The change takes 1 s. It runs alongside the commands below and is checked after their
    // Run(2).
    props.Get<ChangeDayTime>().ChangeTime();
    auto& commands = props.Get<PresentationCommandsPlayer>();
    commands.PlayActivateCommands();
    commands.PlayDeactivateCommands(); // stops the first list before its black screen
    Run(2);
    EXPECT_FALSE(IsBlack());
    EXPECT_NEAR(Services::Get<IDayNightCycleProvider>().GetCurrentTimeOfDay(), 23, 0.5f);
    // The first list is played again from its start: 1 s of delay, then the black screen, well
    // within the limit of 3 s.
    commands.PlayActivateCommands();
    EXPECT_TRUE(RunUntil(IsBlack, 3));
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace

} // namespace Vantor
