#pragma once

#include "story/QuestConfig.h"
#include "world/streaming/BusinessId.h"

#include <string>
#include <vector>

namespace Vantor {

// The repeating job of each business.
struct BusinessesConfig {
    struct BusinessBinding {
        std::string IdValue, Title, Description;
        std::string RewardLootChestId; // not used in this city: the job's steps pay
        Vantor::SegmentConfigs SegmentConfigs;
        bool IsCalledByStory = false; // the story waits for this job: it gets the arrow as soon as it has a target
    };

    std::vector<BusinessBinding> Bindings;

    bool Has(const BusinessId& id) const { return Contains(Bindings, id.Value, &BusinessBinding::IdValue); }

    const BusinessBinding& GetBinding(const BusinessId& id) const {
        if (const BusinessBinding* binding = FindBy(Bindings, id.Value, &BusinessBinding::IdValue)) return *binding;
        throw InvalidOperation("There is no business " + id.Value);
    }
};

struct LocalQuestsConfig {
    float QuestTimeIntervalSeconds = 0; // game time between two jobs of one business
    std::string CompletionText; // below the job's title
};

} // namespace Vantor
