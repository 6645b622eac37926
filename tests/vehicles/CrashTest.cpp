/*
 * Crashes cars into walls, people, props and each other, and checks damage, dents, sparks, smoke
 * and mass, and at the end that a wrecked car comes back from the pool as new. HitWall is the
 * shared way to crash: it puts a car just before the wall, throws it and lets the physics run.
 * Dents turns the state of the body mesh into one number that can be compared before and after.
 * Several tests go through stages that build on each other, so a wreck from one step is the
 * starting point of the next.
 */
#include "platform/navigation/NavAgent.h"
#include "vehicles/damage/TransportSmokeActivator.h"
#include "vehicles/deform/MeshDeformer.h"
#include "vehicles/props/Prop.h"

#include "support/CarStage.h"

#include <numeric>

namespace Vantor {

using PartStatus = HingeBreakablePart::Status;

class Crash : public CarStage {
protected:
    // Throws the car at the wall, whichever way it faces.
    static void HitWall(Car& car, float speed, float yaw = 0) {
        // At a yaw of 90 or -90 the flank meets the wall, so half the width counts instead of half
        // the length. The extra 0.1 m keeps the car from starting inside the wall. Other angles
        // use the length, which fits 0 and 180.
        Vector2 size = car.CollisionShape().Size;
        float reach = (std::abs(yaw) == 90 ? size.x : size.y) / 2 + 0.1f;
        car.BaseTransform().SetPose({Field + Vector3(0, 0, WallZ - reach), FromEuler({0, yaw, 0})});
        // The velocity is in world space and points at the wall even when the nose does not.
        car.SetVelocity({0, 0, speed});
        Run(1.5f);
    }

    // Adds up the shares by which the vertices of the first deformer are displaced; 0 means an
    // undented body.
    static float Dents(const Car& car) {
        auto shares = car.MeshDeformers()[0]->VertexDeformation();
        return std::accumulate(shares.begin(), shares.end(), 0.0f);
    }
};

TEST(FarmDamage, RisesWithTheImpactSpeed) {
    // With a base of 10 the factor rises from 1 at a speed of 1.5 to 5 at 12 and stays there: a
    // speed of 20 still gives 50.
    for (auto [speed, damage] : {std::pair(1.5f, 10.0f), {4.25f, 20}, {7, 30}, {9.5f, 40}, {12, 50}, {20, 50}})
        EXPECT_FLOAT_EQ(CarCollisions::CalcFarmDamage(speed, 10), damage);
}

TEST_F(Crash, TheSideOfAHitFavoursFrontAndBack) {
    using enum BreakablePartSide;
    Car& car = Spawn("car_small", {}, {0, 70, 0});
    Vector2 half = car.CollisionShape().Size / 2;
    // The points are given in half widths and half lengths of the car. At (1.1, 1) the hit lies
    // further out to the side, yet it counts as Front; only at (1.3, 1) does it become Right. The
    // car stands at a yaw of 70, so the side has to be worked out in its own space.
    for (auto [across, along, side] :
        {std::tuple(1.1f, 1.0f, Front), {1.3f, 1, Right}, {-1.3f, -1, Left}, {-1.1f, -1, Back}, {1, 0, Right}}) {
        Vector3 point = car.BaseTransform().PointToWorld({across * half.x, 0.5f, along * half.y});
        EXPECT_EQ(Cars().GetContext(car).Damage->CalculateCollisionSide(point), side) << across << " " << along;
    }
}

TEST_F(Crash, PartsOnTheHitSideDangleFallOffAndVanish) {
    Car& car = Spawn("car_small", {0, 6, 0});
    BreakablePartController& parts = *Cars().GetContext(car).BreakablePartController;
    auto &front = PartOf<HingeBreakablePart>(car, "bumper_front"), &back = PartOf<HingeBreakablePart>(car, "bumper_back");
    Run(3);
    // The car was dropped from 6 m, and no part may have lost health by that.
    for (const auto& part : car.GetBreakableParts()) EXPECT_EQ(parts.GetHealth(*part), part->HealthMax()) << "a landing is no crash";

    // One frontal crash is followed through time: the front bumper first hangs on its hinge near
    // the car, has come off 7 s later and has vanished another 19 s after that. The rear bumper
    // keeps its full health.
    HitWall(car, 14);
    EXPECT_EQ(front.GetStatus(), PartStatus::Hinged);
    EXPECT_LT(Distance(front.GetObject().Position(), car.GetPosition()), 2.5f);
    EXPECT_EQ(parts.GetHealth(back), back.HealthMax());
    EXPECT_GT(PartOf<BlendShapeBreakablePart>(car, "bonnet").Weight(), 10);
    Run(7);
    EXPECT_EQ(front.GetStatus(), PartStatus::Detached);
    Run(19);
    EXPECT_FALSE(front.IsActiveSelf());

    // Now the flank goes first. The door on the wall's side is torn off while the one on the far
    // side stays.
    HitWall(car, 20, 90);
    EXPECT_FALSE(car.Doors().GetDoor(false).Exists());
    EXPECT_TRUE(car.Doors().GetDoor(true).Exists());
    EXPECT_LT(car.GetPosition().z, WallZ);
}

TEST_F(Crash, DentsGrowEverMoreSlowlyAndOnlyNearTheHit) {
    Car& car = Spawn();
    HitWall(car, 2.5f);
    // A bump at 2.5 m/s leaves no dent.
    EXPECT_EQ(Dents(car), 0);
    // A copy of the vertices, so that a write to the shared mesh would show in the comparison at
    // the end.
    std::vector<Vector3> before = Content::Only<MeshDeformServiceConfig>().Meshes[0].Initial->Vertices;
    // Hits the same spot with the same velocity again and gives only what was added, so the second
    // value must be positive but smaller than the first. The half second lets the deformation
    // finish before it is measured.
    auto dent = [&] {
        float old = Dents(car);
        car.MeshDeformers()[0]->DeformMesh(car.BaseTransform().PointToWorld({0.9f, 0.9f, 2}), {0, 0, 8});
        Run(0.5f);
        return Dents(car) - old;
    };
    float first = dent(), second = dent();
    EXPECT_GT(second, 0);
    EXPECT_LT(second, first);
    const Mesh& dented = *PartOf<MeshRenderer>(car, "body").GetMesh();
    auto shares = car.MeshDeformers()[0]->VertexDeformation();
    // Shares and vertices have the same indices. The hit was at z = 2, so a vertex with a share
    // must lie in front of z = 1.
    for (size_t i = 0; i < shares.size(); ++i) ASSERT_TRUE(shares[i] == 0 || dented.Vertices[i].z > 1);
    EXPECT_EQ(Content::Only<MeshDeformServiceConfig>().Meshes[0].Initial->Vertices, before) << "the shared mesh is never written";
}

TEST(DeformChunks, HoldEachVertexOnceEvenWhereManyShareAPlace) {
    Mesh mesh;
    // The first 150 vertices share one place. The others lie at places of their own, because the
    // remainders by 7, 11 and 13 repeat together only after 1001 numbers.
    for (int i = 0; i < 900; ++i) mesh.Vertices.push_back(i < 150 ? Vector3(1) : Vector3(float(i % 7), float(i % 11), float(i % 13)));
    mesh.RecalculateBounds();
    std::vector<int> seen(mesh.Vertices.size());
    int oversized = 0;
    for (const DeformChunk& chunk : ChunkSetUp(mesh, 20)) {
        oversized += chunk.VertexIndexes.size() > 20;
        for (int i : chunk.VertexIndexes) ++seen[i];
    }
    EXPECT_THAT(seen, testing::Each(1));
    // No cut through space can separate the 150 vertices at one place, so exactly one chunk may
    // exceed the limit of 20. They must still be kept, as the count of 1 for each vertex shows.
    EXPECT_EQ(oversized, 1);
}

TEST_F(Crash, AMotorbikeThatSlidesSidewaysIntoAWallNeverSinksInToItsMiddle) {
    Car& bike = Spawn("motorbike");
    // The slant turns the velocity away from the straight line to the wall: at 60 degrees only 12
    // of the 24 m/s point at it. The gaps grow in small steps, so that a physics step ends at many
    // different depths before or in the wall.
    for (float slant : {0.0f, 30.0f, 45.0f, 60.0f}) {
        for (float gap = 0.3f; gap < 0.8f; gap += 0.03f) { // one step is 0.48 m long, wherever it ends
            bike.BaseTransform().SetPose({Field + Vector3(0, 0, WallZ - gap), FromEuler({0, 90, 0})});
            // Clears the motion left from the last try before the new velocity is set.
            bike.StopRigidBody();
            bike.SetVelocity(AngleAxis(slant, WorldUp) * Vector3(0, 0, 24));
            // RunUntil returning false is the good case: within 0.1 s the middle never came closer
            // than 0.1 m to the wall.
            EXPECT_FALSE(RunUntil([&] { return bike.BaseBody().Position().z > WallZ - 0.1f; }, 0.1f)) << gap << " m, at " << slant;
        }
    }
}

TEST_F(Crash, ScrapingAlongAWallSparks) {
    Car& car = SpawnWithPlayer("car_small", {-60, 0, WallZ - 3}, {0, 80, 0});
    auto& sparks = *car.HitRoot().FindChild("car_sparks")->Find<ParticleEffect>();
    // The car drives almost parallel to the wall, 3 m away, and this slight steering takes it
    // there. Steering the other way later must end the contact and with it the sparks.
    Hold({-0.3f, 1}, 0);
    EXPECT_TRUE(RunUntil([&] { return sparks.GetState() == ParticleEffect::State::Playing; }, 4));
    Run(1);
    EXPECT_GT(SpeedOf(car), 6) << "the hull slides";
    Hold({1, 1}, 1);
    EXPECT_EQ(sparks.GetState(), ParticleEffect::State::Stopped);
}

TEST_F(Crash, PeopleAreRunOverButNeverThePlayer) {
    auto& citizen = Clone(Content::Get<Object>("citizen")).Get<Citizen>();
    citizen.Init();
    citizen.Agent()->SetEnabled(false); // the field has no navigation mesh
    citizen.GetObject().SetPosition(Field + Vector3(0, 0, 4));
    Units().CreateNpcCharacterUnit(citizen, UnitRole::Neutral, 500, {});
    Put(Field + Vector3(10, 0, 4));
    // Two cars at the same speed, one towards the citizen and one towards the player, so the
    // different outcomes come from who is hit. The player keeps full health but is moved from his
    // place.
    for (float x : {0, 10}) Spawn("car_small", {x, 0, 0}).SetVelocity({0, 0, 8});
    Run(1);
    EXPECT_TRUE(Units().IsDead(citizen));
    EXPECT_EQ(Units().GetHealthPercentage(Me()), 1);
    EXPECT_GT(Distance(Place(), Field + Vector3(10, 0, 4)), 0.5f);
}

TEST_F(Crash, ALampPostGivesWayToACar) {
    auto& lamp = Clone(Content::Get<Object>("street_lamp"), Pose{Field + Vector3(0, 0, 50)}).Get<Prop>();
    Car& car = SpawnWithPlayer();
    lamp.Init();
    // Init comes first and SetAlive then puts the lamp up, before the car has covered the 50 m.
    lamp.SetAlive(true);
    bool isBroken = false;
    lamp.Broken.Subscribe(lamp, [&] { isBroken = true; });
    Hold({0, 1}, 5.5f);
    EXPECT_TRUE(isBroken);
    // A lamp that held like a wall would have stopped the car.
    EXPECT_GT(SpeedOf(car), 15);
}

TEST_F(Crash, SmokeStartsBelowItsShareOfHealthAndHealingCounts) {
    Car& car = Spawn();
    // The effect starts below 50 of 100 health. The hits lead from 100 to 70, healing back to 100,
    // then to 50, which is not yet below the limit, and to 49, which starts the smoke. The last
    // hit, to 48, must not add a second effect. If healing were ignored, the hit of 50 would
    // already end at 20 and start it.
    TransportSmokeActivator smoke(*Cars().GetExplosionConfig(car).SmokeEffect, car.SmokeTransform(), 100, 0.5f);
    auto hit = [&](float damage) { smoke.OnHealthChanged({DamageContext{.Damage = damage}, 0}); };
    hit(30);
    smoke.OnHealthChanged({HealContext{.Value = 30}, 0});
    hit(50);
    EXPECT_TRUE(car.SmokeTransform().Children().empty());
    hit(1);
    hit(1);
    EXPECT_EQ(car.SmokeTransform().Children().size(), 1u);
}

TEST_F(Crash, ABlockedCarIsHeavyExceptWhileCarsTouchIt) {
    Car &parked = Spawn(), &other = Spawn("car_small", {0, 0, -5});
    Cars().BlockCar(parked);
    EXPECT_EQ(parked.BaseBody().Mass(), 1000);
    other.SetVelocity({0, 0, 8});
    // Contact with another car brings the blocked car back to the 900 of a car in use. Once the
    // other one is parked and the contact ends, the 1000 return.
    EXPECT_TRUE(RunUntil([&] { return parked.BaseBody().Mass() == 900; }, 1));
    Park(other);
    Run(0.2f);
    EXPECT_EQ(parked.BaseBody().Mass(), 1000);
}

TEST_F(Crash, TheLastParkedCarIsTakenFirstAndIsLikeNew) {
    // Writes the state of a car as text: its mass and motion, then each object below it with
    // activity, place, mesh and body. Places are relative to the car, so the text does not depend
    // on where it stands.
    auto describe = [](const Car& car) {
        std::string text = Format("{0} {1} {2} {3}", car.BaseBody().Mass(), car.UseGravity(), car.IsKinematic(), car.Velocity().Length());
        auto add = [&](auto& self, const Object& object) -> void {
            // The shift keeps tiny errors out of the rounded text: -0.00001 and 0.00001 would
            // print as -0.00 and 0.00, but both become 10.00. The odd 0.0012 moves round values
            // away from the edges of rounding.
            Vector3 at = car.BaseTransform().PointToLocal(object.Position()) + Vector3(10.0012f);
            text += Format("\n{0} {1} {2:F2} {3:F2} {4:F2}", object.Name(), object.IsActiveInTree(), at.x, at.y, at.z);
            if (auto* renderer = object.Find<MeshRenderer>())
                text += Format(" {0}", reinterpret_cast<uintptr_t>(renderer->GetMesh().get()));
            if (auto* body = object.Find<Body>()) text += Format(" {0}", body->IsEnabled());
            std::vector<Object*> children(object.Children().begin(), object.Children().end());
            // Parts that came off and were put back may hang in another order, which is no
            // difference that matters here.
            std::ranges::stable_sort(children, {}, &Object::Name);
            for (Object* child : children)
                if (!child->IsGone()) self(self, *child);
        };
        add(add, car.BaseTransform());
        return text;
    };
    Car &first = Spawn("car_small", {20, 0, 0}), &car = Spawn();
    std::string asNew = describe(car);
    Lease<Car> lease = car;

    Seats().EnterInstant(car, Me(), true, false);
    // Three frontal crashes, one on the flank and one backwards; the slower one below takes the
    // other flank. With smoke, blocking, the lock on the seat and drowning, this leaves many kinds
    // of state that parking has to undo.
    for (float yaw : {0, 0, 0, 90, 180}) HitWall(car, 22, yaw);
    HitWall(car, 8, -90);
    TransportSmokeActivator smoke(*Cars().GetExplosionConfig(car).SmokeEffect, car.SmokeTransform(), 100, 0.5f);
    smoke.OnHealthChanged({DamageContext{.Damage = 90}, 0});
    Cars().BlockCar(car);
    Cars().SetCarAvailableToSeat(car, false);
    Cars().GetContext(car).WaterChecker->Drowned.Raise();
    ASSERT_GT(Dents(car), 0);
    // Makes sure that the text really shows the wreck; otherwise finding it equal later would
    // prove nothing.
    ASSERT_NE(describe(car), asNew);
    // The order matters: the wreck is parked last, and so it is the one that the next spawn must
    // return.
    Park(first);
    Park(car);
    Run(2);
    EXPECT_FALSE(lease || Cars().IsValid(car));

    ASSERT_EQ(&Spawn("car_small", {5, 0, 5}, {0, 40, 0}), &car);
    EXPECT_EQ(describe(car), asNew);
    Run(2);
    // Nothing left from the crashes may push the car from its new place.
    EXPECT_LT(Distance(car.GetPosition(), Field + Vector3(5, 0, 5)), 0.03f);
    EXPECT_TRUE(Cars().IsAvailableToSeat(car));
    // The car has to work again, not just look new: it dents once more, and its mass is 900, no
    // longer that of a blocked car.
    HitWall(car, 14);
    EXPECT_EQ(car.BaseBody().Mass(), 900);
    EXPECT_GT(Dents(car), 0);
}

} // namespace Vantor
