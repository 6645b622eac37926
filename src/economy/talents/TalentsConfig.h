#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "story/PlayerSkillType.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

struct Talent;
class UITalentElement;

// Applies the features of one class to the game.
struct ITalentSharedHandler {
    virtual ~ITalentSharedHandler() = default;
    virtual void Process(const Talent& talent, bool onStart) = 0; // onStart: the talent was bought before this level began
};

// Fills the screen's cells for the features of one class.
struct ITalentSharedPresenter {
    virtual ~ITalentSharedPresenter() = default;
    virtual void Setup(UITalentElement& element, const Talent& talent) = 0;
};

// What buying a talent does. The kinds are in TalentFeatures.h.
struct IFeature {
    virtual ~IFeature() = default;
    virtual std::unique_ptr<ITalentSharedHandler> CreateHandler() const = 0;
    virtual std::unique_ptr<ITalentSharedPresenter> CreatePresenter() const; // by default: the talent's own icon and texts
    virtual std::string ToString() const = 0;
};

class ICondition; // the tag under which cost types are registered

// The price of a talent.
struct ResourceCondition {
    int Amount = 0;
    ResourceType Type = ResourceType::Token;

    std::string ToString() const;
};

enum class TalentType { Small, Big }; // the size of its cell

struct Talent {
    TalentType Type = TalentType::Small;
    std::string Icon; // a key of TalentsAssets
    std::string Title, Description; // in a stat talent, {0} is the stat's title or the modificator
    std::vector<OneOf<ICondition>> Conditions; // only the first one counts
    OneOf<IFeature> Feature;

    const ResourceCondition* Cost() const { return Conditions.empty() ? nullptr : Conditions.front().As<ResourceCondition>(); }

    std::string DebugTitle() const;
};

// The track. Talents are bought in this order, so the saved game keeps only their number.
struct TalentsConfig {
    std::vector<Talent> Talents;

    std::optional<int> FindSkill(PlayerSkillType skillType) const; // the index of the first talent that unlocks it
};

void Check(const TalentsConfig& config, Problems& problems);

// The icons and texts of the talent screen.
struct TalentsAssets {
    OrderedMap<std::string, std::shared_ptr<const Sprite>> Items; // icons by key
    std::string TalentUnlockTitle, DailyQuestUnlockTitle; // not used in this city
};

} // namespace Vantor
