#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Event.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace Vantor {

struct GameState;
struct ResourcesState;

// The wallet: the only way to read, credit and spend the player's resources. It works directly on the saved game.
class ResourceService final : public Owner, public IService, public IAwake {
public:
    static constexpr std::array BlueprintTypes{ResourceType::BlueprintPistol};

    Event<ResourceType, int> AmountChanged; // with the signed change
    Event<ResourceType, int> AmountSet; // right after it, with the new total
    bool ShouldRefreshCountersAutomatically = true; // off while a batch is credited behind an animation; no counter of this city asks

    int Get(ResourceType type) const;

    // A negative amount, or spending more than there is, throws OutOfRange. An amount of 0 does nothing.
    void Add(ResourceType type, int amount);
    void Spend(ResourceType type, int amount);
    bool TopUp(ResourceType type, int total); // adds what is missing to that total; false: nothing was

    void OnAwake() override;

private:
    void Change(ResourceType type, int delta);

    ResourcesState* _resourcesState = nullptr;
};

std::string NotEnoughText(ResourceType type); // "NOT ENOUGH DOLLAR"
std::string ToWords(ResourceType type); // what the player reads: "METAL PIPE"
std::string ToCloudCodeId(ResourceType type); // the server's currency id: "METALPIPE"
std::optional<ResourceType> TryToResourceType(std::string_view cloudCodeId);

// The resources that reward piles show.
struct ResourcesCollectable {
    using enum ResourceType;
    static constexpr std::array All{Metal, MetalTier2, Plank, Rubber, Screw, Plastic, Spring, Wires, Gear, MetalPipe, Dollar};
};

} // namespace Vantor
