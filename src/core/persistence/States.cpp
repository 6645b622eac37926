/*
 * Compares weapons, looks up saved records by their id and creates random ids.
 */
#include "core/persistence/AnalyticsState.h"
#include "core/persistence/GameState.h"
#include "platform/base/Random.h"

#include <algorithm>

namespace Vantor {

// Add-ons must match in order as well, and an absent list differs from an empty one. Items that
// differ only in Tier count as the same.
bool WeaponSpecification::IsSameAs(const WeaponSpecification& other) const {
    return WeaponID == other.WeaponID && Level == other.Level && Upgrade == other.Upgrade && Rarity == other.Rarity &&
           AddonsIds.IsAbsent() == other.AddonsIds.IsAbsent() && std::ranges::equal(AddonsIds, other.AddonsIds);
}

// Serves every list here whose records have an Id. Comparing views avoids building a string for
// the search.
template <class List> static auto* FindById(List& list, std::string_view id) {
    return FindBy(list, id, [](const auto& state) { return std::string_view(state.Id); });
}

WorkbenchState* ConstructStates::FindWorkbenchState(std::string_view id) { return FindById(WorkbenchStates, id); }

ConstructionState* ConstructStates::FindConstructionState(std::string_view id) { return FindById(ConstructionStates, id); }

DailyQuestSlotState* DailyQuestsState::GetState(std::string_view id) { return FindById(Slots, id); }

// Uses a generator of its own, so that creating an id takes no draw from the gameplay generator.
std::string NewGuid() {
    RandomSource random(NewSeed());
    // The fixed 4 marks a random UUID, version 4, and y is limited to the four digits that its
    // variant allows. No digit put in is an x or y, so none is replaced twice.
    std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& c : guid) {
        if (c == 'x') c = "0123456789abcdef"[random.Below(16)];
        if (c == 'y') c = "89ab"[random.Below(4)];
    }
    return guid;
}

} // namespace Vantor
