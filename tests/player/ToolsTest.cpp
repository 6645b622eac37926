/*
 * Drives the ranged attacker tool with a fake weapon and checks which calls reach it, and in which
 * order. The fake attacker writes each call into a log owned by the test, and the fake targeting
 * offers whatever enemy the test has set. A typical step changes one condition, runs a single
 * frame through Take and compares the calls logged since the log was last emptied. Target changes
 * are recorded separately, from the tool's event.
 */
#include "player/tools/PlayerToolsController.h"

#include "support/PlayerStage.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Calls = std::vector<std::string>;

struct TestAttacker final : IAttacker {
    explicit TestAttacker(Calls& calls) : Told(calls) {}

    float TimeToSwitchTargets() const override { return 1; }

    bool FinishedWithTarget() const override { return IsTargetDead; }

    bool CanRotate() const override { return false; }

    bool IsReady() const override { return true; }

    // The log keeps the two cases apart: "run" for the same weapon and "run anew" for another.
    void Run(bool sameWeapon) override { Told.push_back(sameWeapon ? "run" : "run anew"); }

    void ShowWeaponInstant() override { Told.push_back("show"); }

    void HideWeaponInstant() override { Told.push_back("hide"); }

    void StartAttacking() override { Told.push_back("attack"); }

    void StopAttacking() override { Told.push_back("cease"); }

    void SetTarget(IUnitView&) override { Told.push_back("target"); }

    void Stop() override { Told.push_back("stop"); }

    void StartReload() override {}

    void EndReload() override {}

    void DeInit() override { Told.push_back("drop"); }

    // A reference to the test's log, so the entries outlive an attacker that the tool has dropped.
    Calls& Told;
    bool IsTargetDead = false;
};

struct TestTargeting final : ITargeting {
    IUnitView* FindTarget(bool) override { return Found; }

    // Only the enemy currently offered is valid, and with none offered no target is.
    bool CanTarget(const IUnitView& target) const override { return &target == Found; }

    IUnitView* Found = nullptr;
};

class ToolsTest : public PlayerStage {
protected:
    void SetUp() override {
        PlayerStage::SetUp();
        Gun().ProbableTargetChanged.Subscribe(
            Me(), [this](const PlayerTargetChangedEventArgs& change) { Targets.push_back(change.Target); });
        Near = &AddBandit();
        Far = &AddBandit();
    }

    // Each bandit gets the same place, so distance cannot decide between them; the test's choice
    // in Found does.
    static IUnitView& AddBandit() { return Clone(Content::Get<Bandit>("bandit"), Pose{{5, 0, 5}}); }

    void TakeGun() {
        auto attacker = Make<TestAttacker>(Told);
        auto targeting = Make<TestTargeting>();
        // The raw pointers are taken before ownership moves into the weapon. They lead to the
        // current weapon only, and another TakeGun replaces them.
        Attacker = attacker.get();
        Targeting = targeting.get();
        // Of the three targetings only the first is steered by the tests; the other two find
        // nothing.
        Gun().ChangeWeapon(HeldWeapon{
            WeaponAnimationType::OneHanded, std::move(attacker), std::move(targeting), Make<TestTargeting>(), Make<TestTargeting>()});
    }

    // Returns what was logged since the log was last emptied, including calls made before this
    // frame, and leaves it empty.
    Calls Take() {
        App::RunFrame();
        return std::exchange(Told, {});
    }

    static PlayerRangedAttackerTool& Gun() { return Service().RangedAttacker(); }

    Calls Told;
    std::vector<IUnitView*> Targets;
    TestAttacker* Attacker = nullptr;
    TestTargeting* Targeting = nullptr;
    IUnitView *Near = nullptr, *Far = nullptr;
};

TEST_F(ToolsTest, WithoutAWeaponNothingHoldsThePlayer) {
    EXPECT_FALSE(Gun().HasWeapon());
    EXPECT_TRUE(Gun().CanRotate());
    EXPECT_EQ(Gun().FindInCombatTarget(), nullptr);
    Gun().EnableTargeting();
    App::RunFrame();
    Gun().DisableTargeting();
    EXPECT_THROW(Gun().ChangeWeapon(WeaponSpecification()), KeyNotFound);
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(ToolsTest, KeepsItsTargetUntilItDiesOrThePlayerMoves) {
    TakeGun();
    EXPECT_THAT(Take(), IsEmpty()); // holstered until there is a fight
    Gun().EnableTargeting();
    EXPECT_THAT(Take(), ElementsAre("run", "run anew", "show"));
    Targeting->Found = Near;
    EXPECT_THAT(Take(), ElementsAre("target", "attack"));
    // A living target is kept although the targeting now offers another. Once it is dead, the
    // switch needs only a new target, as the attack is already going on.
    Targeting->Found = Far;
    EXPECT_THAT(Take(), IsEmpty());
    Attacker->IsTargetDead = true;
    EXPECT_THAT(Take(), ElementsAre("target"));
    Attacker->IsTargetDead = false;
    Targeting->Found = Near;
    // Moving lets the tool choose again although its target lives. The switch happens during Hold,
    // and Take still finds it in the log.
    Hold({1, 0}, 0.1f);
    EXPECT_THAT(Take(), ElementsAre("target"));
    Targeting->Found = nullptr;
    EXPECT_THAT(Take(), ElementsAre("cease"));
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_THAT(Targets, ElementsAre(Near, Far, Near, nullptr));
}

TEST_F(ToolsTest, IsPutAwayWhileThePlayerIsDisabled) {
    TakeGun();
    Gun().EnableTargeting();
    Targeting->Found = Near;
    App::RunFrame();
    Told.clear();
    Undo held = Service().Disable();
    // Disabling puts the weapon away in one go; the frames after it must not repeat the calls.
    EXPECT_THAT(Take(), ElementsAre("stop", "stop", "hide"));
    Run(0.1f);
    EXPECT_THAT(Told, IsEmpty());
    held.Now();
    // Targeting was never switched off, so the fight resumes without another EnableTargeting.
    EXPECT_THAT(Take(), testing::Contains("attack"));
}

TEST_F(ToolsTest, AnotherWeaponTakesOverTheFight) {
    TakeGun();
    Gun().EnableTargeting();
    Targeting->Found = Near;
    App::RunFrame();
    Told.clear();
    TakeGun(); // it has no target yet
    // Both attackers write into the same log: the old one is hidden, stopped and dropped before
    // the new one runs. The new targeting offers nobody, so the attack ends and the last reported
    // target is null.
    EXPECT_THAT(Told, ElementsAre("hide", "cease", "stop", "drop", "run anew"));
    EXPECT_FALSE(Gun().IsAttacking());
    EXPECT_EQ(Targets.back(), nullptr);
}

} // namespace
