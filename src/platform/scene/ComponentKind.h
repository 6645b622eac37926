#pragma once

#include "platform/data/Type.h"

#include <concepts>
#include <cstdint>

namespace Vantor::Platform {

enum Hook : uint16_t {
    HasPrepared = 1,
    HasCreated = 2,
    HasEnabled = 4,
    HasStarted = 8,
    HasPhysicsStep = 16,
    HasFrame = 32,
    HasLateFrame = 64,
    HasDisabled = 128,
    HasDestroyed = 256,
    HasPause = 512,
    HasQuit = 1024,
    HasPlaced = 2048,
    HasRegrouped = 4096,
    HasStale = 8192,
    IsCarried = 16384, // a body that moves its object needs not tell it
    HasTicks = HasPhysicsStep | HasFrame | HasLateFrame | HasPause | HasQuit,
    Follows = HasPlaced | HasStale | HasRegrouped,
};

// Describes a component class to the scenes: which hooks it overrides, and how to create one.
struct ComponentKind {
    int Number; // counts from 0 without gaps
    uint16_t Hooks;
    const Type& Described;
    bool HasFields; // a class without a description has nothing to copy
    Component* (*Make)();

    static int NextNumber();
};

// An override that is private cannot be compared, and counts as overridden too.
template <class T> consteval uint16_t HooksOf() {
    using Plain = void (Component::*)();
    uint16_t hooks = 0;
    if (!requires { requires std::same_as<decltype(&T::OnPrepared), Plain>; }) hooks |= HasPrepared;
    if (!requires { requires std::same_as<decltype(&T::OnCreated), Plain>; }) hooks |= HasCreated;
    if (!requires { requires std::same_as<decltype(&T::OnEnabled), Plain>; }) hooks |= HasEnabled;
    if (!requires { requires std::same_as<decltype(&T::OnStarted), Plain>; }) hooks |= HasStarted;
    if (!requires { requires std::same_as<decltype(&T::OnPhysicsStep), Plain>; }) hooks |= HasPhysicsStep;
    if (!requires { requires std::same_as<decltype(&T::OnFrame), Plain>; }) hooks |= HasFrame;
    if (!requires { requires std::same_as<decltype(&T::OnLateFrame), Plain>; }) hooks |= HasLateFrame;
    if (!requires { requires std::same_as<decltype(&T::OnDisabled), Plain>; }) hooks |= HasDisabled;
    if (!requires { requires std::same_as<decltype(&T::OnDestroyed), Plain>; }) hooks |= HasDestroyed;
    if (!requires { requires std::same_as<decltype(&T::OnPause), void (Component::*)(bool)>; }) hooks |= HasPause;
    if (!requires { requires std::same_as<decltype(&T::OnQuit), Plain>; }) hooks |= HasQuit;
    if (!requires { requires std::same_as<decltype(&T::OnPlaced), void (Component::*)(uint8_t)>; }) hooks |= HasPlaced;
    if (!requires { requires std::same_as<decltype(&T::OnRegrouped), Plain>; }) hooks |= HasRegrouped;
    if (!requires { requires std::same_as<decltype(&T::OnStale), Plain>; }) hooks |= HasStale;
    if (requires { T::MovesWithBody; }) hooks |= IsCarried;
    return hooks;
}

template <class T> const ComponentKind& KindOf() {
    constexpr bool hasFields = requires { &T::Describe; };
    auto make = []() -> Component* { return new T; };
    static const ComponentKind kind{ComponentKind::NextNumber(), HooksOf<T>(), TypeOf<T>(), hasFields, make};
    return kind;
}

} // namespace Vantor::Platform
