/*
 * Turns the car's motion and contacts into effects on what it meets. Each fixed step sweeps a box
 * ahead of the car to loosen props before they are touched. A contact loosens the prop it hit,
 * then informs the listeners of Entered, and only then deals damage through UnitService.
 */
#include "vehicles/damage/CarCollisions.h"

#include "core/utility/LayerMasks.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/hub/PlayerService.h"
#include "units/character/Character.h"
#include "units/model/FarmUnitView.h"
#include "units/model/UnitService.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/props/Prop.h"

#include <array>

namespace Vantor {

static constexpr float SpeedForFarmAttackLight = 1.5f, SpeedForFarmAttackMedium = 7, SpeedForFarmAttackHeavy = 12; // m/s
static constexpr float FarmDamageLight = 1, FarmDamageMedium = 3, FarmDamageHeavy = 5; // times the tool's damage

// Props stand fixed until a car is about to reach them, or leans against them.
void CarCollisions::OnFixedUpdate(float deltaTime) {
    Scope scope("CarCollisions.OnFixedUpdate");
    constexpr float minSpeed = 0.5f, margin = 0.33f;
    Vector3 velocity = _car.Velocity();
    if (Flat(velocity).Length() <= minSpeed) return;
    Vector2 size = _car.CollisionShape().Size;
    Pose start{_car.Collider().WorldBounds().Center, _car.GetRotation()};
    // Two steps of travel plus the margin: at 20 m/s and steps of 0.02 s that is 0.8 + 0.33 = 1.13
    // m.
    float reach = velocity.Length() * 2 * deltaTime + margin;
    // One buffer of 64 hits serves every car and step, so two sweeps must not run at the same
    // time.
    static std::array<Hit, 64> hits;
    for (const Hit& hit :
        Physics::SweepAll(Shape::Box({size.x / 2, 0.5f, size.y / 2}), start, Flat(velocity), reach, LayerMasks::Props, hits)) {
        if (auto* prop = hit.Find<IBreakable>()) prop->PreBreak();
    }
}

void CarCollisions::OnCollisionEnter(const Contact& collision) {
    constexpr float runOverSpeed = 1, runOverDamage = 1000;
    if (auto* prop = collision.FindOther<IBreakable>()) prop->PreBreak();
    auto* unit = collision.FindOther<IUnitView>();
    // A unit that is switched off counts as none, for the listeners as well.
    if (unit && !unit->IsActiveInTree()) unit = nullptr;
    Entered.Raise({collision, unit});
    if (!unit || !Services::Get<UnitService>().IsExist(unit)) return;

    if (auto* character = dynamic_cast<Character*>(unit)) {
        // The car's own speed counts, so someone who walks into a parked car is not hurt. It is
        // taken from before the step, because the crash itself changes it.
        if (!IsPlayerCharacter(character) && _car.BaseBody().VelocityBeforeStep().Length() >= runOverSpeed)
            Ram(*character, runOverDamage, DamageType::Indirect);
    } else if (float impactSpeed = collision.RelativeVelocity.Length(); impactSpeed >= SpeedForFarmAttackLight) {
        HitResourceNode(*unit, impactSpeed);
    }
}

void CarCollisions::HitResourceNode(IUnitView& unit, float impactSpeed) {
    auto* node = dynamic_cast<FarmUnitView*>(&unit);
    if (!node) return;
    auto& player = Services::Get<PlayerService>();
    if (player.Farmer().CanFarm(*node)) return Ram(*node, CalcFarmDamage(impactSpeed, player.ToolDamage()), DamageType::Farm);
    // A node beyond the player's reach takes no damage; the player is shown the level instead.
    player.Farmer().ShowNeededLevel(Services::Get<FarmService>().GetLevel(*node));
    node->ApplyFail();
}

void CarCollisions::Ram(IUnitView& unit, float damage, DamageType type) {
    Vector3 impulse = _car.BaseBody().VelocityBeforeStep() * _config.HitImpulseToUnit + WorldUp * _config.HitImpulseUpToUnit;
    Services::Get<UnitService>().TakeDamage({.Source = _car, .Receiver = unit, .Damage = damage, .Type = type, .Impulse = impulse});
}

float CarCollisions::CalcFarmDamage(float impactSpeed, int toolDamage) {
    auto share = [&](float from, float to) { return ShareBetween(from, to, impactSpeed); };
    // The multiple rises from 1 at 1.5 m/s to 3 at 7 and 5 at 12. At 4.25 m/s, halfway through the
    // first range, it is 2, so a tool damage of 10 becomes 20.
    float multiple = impactSpeed < SpeedForFarmAttackMedium
                         ? Lerp(FarmDamageLight, FarmDamageMedium, share(SpeedForFarmAttackLight, SpeedForFarmAttackMedium))
                         : Lerp(FarmDamageMedium, FarmDamageHeavy, share(SpeedForFarmAttackMedium, SpeedForFarmAttackHeavy));
    return multiple * static_cast<float>(toolDamage);
}

} // namespace Vantor
