#pragma once

#include "quests/business/BusinessId.h"
#include "quests/line/QuestConfig.h"

#include <string>
#include <vector>

namespace Vantor {

// The job that each business offers again and again.
struct BusinessesConfig {
    struct BusinessBinding {
        std::string IdValue, Title, Description, RewardLootChestId;
        Vantor::SegmentConfigs SegmentConfigs;
        bool IsCalledByStory = false; // it shows targets only while the story waits for it, so it then gets the arrow at once
    };

    std::vector<BusinessBinding> Bindings;

    bool Has(const BusinessId& id) const { return Contains(Bindings, id.Value, &BusinessBinding::IdValue); }

    const BusinessBinding& GetBinding(const BusinessId& id) const {
        if (const BusinessBinding* binding = FindBy(Bindings, id.Value, &BusinessBinding::IdValue)) return *binding;
        throw InvalidOperation("There is no business " + id.Value);
    }
};

struct LocalQuestsConfig {
    float QuestTimeIntervalSeconds = 0; // of game time, between two jobs of one business
};

} // namespace Vantor
