/*
 * Exercises a character together with its body, navigation agent and animator. Most results are
 * read from the parts themselves, such as animator parameters, layer weights or the body's
 * interpolation, since the character's own methods mainly pass its state on to them. Several of
 * these parts can move the same object, so stunning, being carried and root motion each have to
 * settle which of them is in charge. The animation tests are sensitive to time, because requests
 * may be delayed or ignored while another change is under way.
 */
#include "platform/animation/Animator.h"
#include "platform/navigation/NavAgent.h"

#include "support/Street.h"

using namespace Vantor;

namespace {

class CharacterTest : public Street {
protected:
    static float Read(const Character& person, std::string_view parameter) {
        return person.Animator().GetObject().Get<Platform::Animator>().Float(ParameterOf(parameter));
    }

    static float Weight(const Character& person, std::string_view layer) {
        auto& animator = person.Animator().GetObject().Get<Platform::Animator>();
        return animator.LayerWeight(animator.LayerIndex(layer));
    }
};

TEST_F(CharacterTest, FindsWhatItConsistsOf) {
    Citizen& person = AddPerson({3, 0, 0});
    EXPECT_EQ(person.Get<CharacterSkin>(), &person.Skin());
    EXPECT_EQ(&person.Skin().Host(), &person);
    // The character was placed at height 0, but its Position lies 0.95 above that. The position of
    // the object itself is a different one, as the later tests use it.
    EXPECT_LT(Distance(person.Position(), {3, 0.95f, 0}), 0.1f);
    EXPECT_NEAR(person.LegHeight, 1, 0.05f);
    EXPECT_EQ(&person.RootSceneObject(), &person.GetObject());
    EXPECT_FALSE(person.CanPushOutOfCars());

    // The collider's surface is 0.3 in front of its centre at x = 3. The direction has a length of
    // 5 and the distance is still 2.7, so it need not be normalized. A range of 2 ends too early,
    // and a direction of zero gives no hit rather than an error.
    EXPECT_NEAR(person.TryRayCastCharacterCollider({0, 1, 0}, {5, 0, 0}, 10)->Distance, 2.7f, 0.01f);
    EXPECT_FALSE(person.TryRayCastCharacterCollider({0, 1, 0}, {5, 0, 0}, 2));
    EXPECT_FALSE(person.TryRayCastCharacterCollider({0, 1, 0}, {}, 10));
}

TEST_F(CharacterTest, StandsStillWhileStunnedOrCarried) {
    Citizen& person = AddPerson();
    person.Stun();
    EXPECT_FALSE(person.IsEnabled());
    EXPECT_FALSE(person.Agent()->IsEnabled());
    person.Unstun();
    EXPECT_TRUE(person.IsEnabled());
    EXPECT_TRUE(person.Agent()->IsEnabled());
    // A single pair restores the agent, as seen above, but here the second Stun meets an agent
    // that is already off, and one Unstun does not switch it on.
    person.Stun();
    person.Stun();
    person.Unstun();
    EXPECT_FALSE(person.Agent()->IsEnabled()); // the caller re-enables it

    Object& car = Object::Create("car", {{5, 0, 0}});
    person.PhysicsBody()->SetVelocity({0, 0, 3});
    person.DependOn(car);
    // The car moves by 4 and takes the person along from 0 to 4, keeping the distance of 5 between
    // them. Letting go keeps the place in the world but not the speed of 3 from before, which
    // would otherwise send the person sliding.
    car.SetPosition({9, 0, 0});
    EXPECT_NEAR(person.GetObject().Position().x, 4, 0.01f);
    Run(0.2f);
    person.Independ();
    EXPECT_EQ(person.GetObject().Parent(), nullptr);
    EXPECT_NEAR(person.GetObject().Position().x, 4, 0.01f);
    EXPECT_EQ(person.PhysicsBody()->Velocity(), Vector3());
}

TEST_F(CharacterTest, TellsWhatComesIntoItsTriggers) {
    Object& root = Object::Create("guard");
    auto& zone = root.Add<Collider>();
    zone.SetShape(Shape::Sphere(2));
    zone.SetTrigger(true);
    // Another name for the same object, so the trigger and the citizen sit together. The visitor
    // at 1 is within the radius of 2, and at 9 it is well outside.
    Object& template_ = root;
    auto& guard = template_.Add<Citizen>();
    int inside = 0;
    guard.OnTriggerEntered.Subscribe(guard, [&] { ++inside; });
    guard.OnTriggerExited.Subscribe(guard, [&] { --inside; });
    Citizen& visitor = AddPerson({1, 0, 0});
    Run(0.1f);
    EXPECT_EQ(inside, 1);
    visitor.GetObject().SetPosition({9, 0, 0});
    Run(0.1f);
    EXPECT_EQ(inside, 0);
}

TEST_F(CharacterTest, EasesItsRun) {
    Citizen& person = AddPerson();
    CharacterAnimator& animator = person.Animator();
    animator.SetRunValue(1, false);
    App::RunFrame();
    EXPECT_NEAR(Read(person, "Run value"), 0.15f, 0.001f);
    // Rising covers 15% of what is left to the target: 0.15 + 0.85 * 0.15 = 0.2775. Falling is
    // slower, at 5% a call. With true the parameter changes within the call, so calling more often
    // would ease faster.
    animator.SetRunValue(1, true);
    EXPECT_NEAR(Read(person, "Run value"), 0.2775f, 0.001f);
    animator.SetRunValue(0, true);
    EXPECT_NEAR(Read(person, "Run value"), 0.2775f * 0.95f, 0.001f);
}

// Although it is requested every step, the gait changes at most once in a few frames, and never during a transition.
TEST_F(CharacterTest, ChangesItsGaitOnceInAWhile) {
    using Looping = CharacterAnimator::LoopingAnimation;
    Citizen& person = AddPerson();
    CharacterAnimator& animator = person.Animator();
    Run(0.1f);
    animator.SetLoopingAnimation(Looping::Falling);
    Run(0.5f);
    EXPECT_FALSE(animator.IsInRunning());
    animator.SetLoopingAnimation(Looping::Running);
    animator.SetLoopingAnimation(Looping::Swimming); // too early
    Run(0.5f);
    EXPECT_TRUE(animator.IsInRunning());
    // Repeating a request must not keep pushing the change back: after half a second the gait has
    // switched although five requests came in a row.
    for (int i = 0; i < 5; ++i) animator.SetLoopingAnimation(Looping::Falling);
    Run(0.5f);
    EXPECT_FALSE(animator.IsInRunning());
}

TEST_F(CharacterTest, ItsLayersFollowWhatItHolds) {
    Citizen& person = AddPerson();
    CharacterAnimator& animator = person.Animator();
    animator.SetAttackMode(WeaponAnimationType::TwoHandedHigh);
    animator.SetAttackStyle(WeaponAnimationStyle::Bursting);
    EXPECT_EQ(Weight(person, "Shooting 2H High"), 1);
    EXPECT_EQ(Read(person, "Combat mode"), 1);
    animator.SetAttackMode(WeaponAnimationType::Fists);
    EXPECT_EQ(Weight(person, "Shooting 2H High"), 0);
    EXPECT_EQ(Weight(person, "Showing Reloading"), 1);
    animator.DisableAttackMode();
    EXPECT_EQ(Weight(person, "Showing Reloading"), 0);
    EXPECT_EQ(Read(person, "Combat mode"), 0);

    animator.SetSpraying(true);
    // Either of two variants may be chosen, so only their sum is certain.
    EXPECT_EQ(Read(person, "Spraying1") + Read(person, "Spraying2"), 1);
    animator.SetSpraying(false);
    EXPECT_EQ(Read(person, "Spraying1") + Read(person, "Spraying2"), 0);
}

TEST_F(CharacterTest, ClipsMoveItOnlyWhenTheyMay) {
    Citizen& person = AddPerson();
    // Set to something other than None, so that root motion switching it off, and giving it back
    // later, can be seen. The collider, the physics and the agent are taken out of play so that
    // only the clip can move the character.
    person.PhysicsBody()->SetInterpolation(Interpolation::Blend);
    person.SetColliderEnabled(false);
    person.PhysicsBody()->SetKinematic(true);
    person.Agent()->SetEnabled(false);
    CharacterAnimator& animator = person.Animator();
    const Object& root = person.GetObject();
    int told = 0;
    animator.RootMotionUpdated.Subscribe(person, [&] { ++told; });

    // With this flag alone the listeners hear of the motion while the character stays where it is.
    animator.SetRootMotionFlags(CharacterRootMotionFlags::InvokeEvents);
    animator.TriggerClimbLowFence();
    Run(0.5f);
    EXPECT_GT(told, 10);
    EXPECT_EQ(root.Position().z, 0);
    // Lets the first climb finish, so that the second starts cleanly.
    Run(2);

    animator.SetRootMotionFlagsSoon(CharacterRootMotionFlags::All);
    animator.TriggerClimbLowFence();
    // The flags take effect with a delay, so directly after the call the body is still as it was.
    EXPECT_EQ(person.PhysicsBody()->GetInterpolation(), Interpolation::Blend);
    Run(2);
    EXPECT_EQ(person.PhysicsBody()->GetInterpolation(), Interpolation::None);
    // The character must end up as far ahead as the last root key of the clip. The animator's own
    // object stays at its local origin, which shows that the motion went to the character and did
    // not separate the figure from its body.
    EXPECT_NEAR(root.Position().z, Content::Get<AnimationClip>("human_low_fence").Root.back().Position.z, 0.1f);
    EXPECT_EQ(animator.GetObject().LocalPosition(), Vector3());

    // Leaving a ladder at once cancels its delayed root motion.
    animator.TriggerClimbLadderStart();
    animator.SetRootMotionFlags(CharacterRootMotionFlags::None);
    Run(0.2f);
    // Interpolation was None after the climb, so clearing the flags has given the body its former
    // setting back, and the ladder's delayed start has not switched it off again.
    EXPECT_EQ(person.PhysicsBody()->GetInterpolation(), Interpolation::Blend);
}

} // namespace
