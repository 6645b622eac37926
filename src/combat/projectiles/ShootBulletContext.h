#pragma once

#include "units/model/Unit.h"

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace Vantor {

enum class ProjectileType { Normal, Flame, Toxic, Piercing, Ricochet, HeavyPiercing };

using HitAction = Function<void(IUnitView& unit)>;

// Adds a callback behind the one that is already set, if any.
template <class A> void AddAction(Function<void(A)>& actions, std::type_identity_t<Function<void(A)>> added) {
    if (!added) return;
    if (!actions) {
        actions = std::move(added);
        return;
    }
    actions = [first = std::move(actions), second = std::move(added)](A argument) {
        first(argument);
        second(argument);
    };
}

struct RedirectContext {
    Ref<IUnitView> NewTarget;
    float Damage = 0;
};

// Is asked at every hit whether the bullet should fly on to another unit.
struct IRedirectHandler {
    virtual ~IRedirectHandler() = default;
    virtual void Handle(
        IUnitView& received, std::span<const Ref<IUnitView>> contacted, float damage, std::vector<RedirectContext>& buffer) = 0;
};

// One shot for `ProjectileService`. Fill in what a straight bullet needs; `HomingOn` makes it follow a unit instead.
struct ShootBulletContext {
    enum class TargetType { Homing, Straight };
    using RedirectHandlerList = std::vector<std::shared_ptr<IRedirectHandler>>;

    Vector3 ShootPosition;
    Ref<IUnitView> Source;
    float Speed = 0; // m/s, times the length of the direction
    float Damage = 0, PushPower = 0, ImpulsePower = 0;
    Vector3 Direction;
    bool IsCritical = false;
    float Lifetime = 0; // s
    Vantor::ProjectileType ProjectileType = Vantor::ProjectileType::Normal;
    HitAction OnHit; // after the damage, once for every unit that the bullet hurts
    RedirectHandlerList RedirectHandlers;
    TargetType Type = TargetType::Straight;
    Ref<IUnitView> Target; // of a homing bullet

    ShootBulletContext HomingOn(IUnitView& target) const; // also points `Direction` from the source to the target

    // The new hit action runs after the old ones; the new handlers are asked before the old ones.
    static ShootBulletContext Modify(ShootBulletContext pcx, float lifetime, Vantor::ProjectileType projectileType, HitAction onHit = {},
        const RedirectHandlerList& redirectHandlers = {});
};

} // namespace Vantor
