#pragma once

#include "core/Core.h"
#include "platform/base/Event.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "story/PlayerSkillType.h"

#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

enum class PlayerStatType { MovementSpeed, ConstructionReduceTime, BatAttackSpeed }; // the second changes nothing in this city
enum class ValueType { Real, Percentage };

// A change of a stat. Percentages always refer to the base value.
struct Modificator {
    float Value = 0;
    ValueType Type = ValueType::Real;

    std::string ToString() const; // "+5", "-10%"
};

using Modificators = OrderedMap<const void*, Modificator>; // keyed by their source

struct ModificatorUtility {
    static float CalculateValue(float baseValue, const Modificators& modificators);
};

struct StatConfig {
    PlayerStatType Type = PlayerStatType::MovementSpeed;
    float BaseValue = 0;
};

// The base value of each stat.
struct PlayerStatsConfig {
    std::vector<StatConfig> Stats;

    const StatConfig* GetStatByType(PlayerStatType type) const { return FindBy(Stats, type, &StatConfig::Type); }
};

void Check(const PlayerStatsConfig& config, Problems& problems);

// The present value of one stat.
class ModificatorHandler final : public Owner {
public:
    explicit ModificatorHandler(const StatConfig& stat) : _stat(stat), _value(stat.BaseValue) {}

    Event<> ValueChanged;

    const StatConfig& Stat() const { return _stat; }

    float Value() const { return _value; }

    const Vantor::Modificators& Modificators() const { return _modificators; }

    bool TryAddModificator(const void* source, const Modificator& modificator); // one for each source
    bool TryRemoveModificator(const void* source); // not used in this city

private:
    void Recalculate();

    const StatConfig& _stat;
    float _value;
    Vantor::Modificators _modificators;
};

// The title and icon of each stat.
struct PlayerStatsAssets {
    struct ItemAsset {
        PlayerStatType Type = PlayerStatType::MovementSpeed;
        std::string Title;
        std::shared_ptr<const Sprite> Icon;
    };

    std::vector<ItemAsset> Items;

    const ItemAsset* GetAssetByType(PlayerStatType type) const { return FindBy(Items, type, &ItemAsset::Type); }
};

// The title and icon of each skill.
struct PlayerSkillsAssets {
    struct ItemAsset {
        PlayerSkillType Type = PlayerSkillType::BatAttack;
        std::string Title;
        std::shared_ptr<const Sprite> Icon;
    };

    std::vector<ItemAsset> Items;

    const ItemAsset* GetAssetByType(PlayerSkillType type) const { return FindBy(Items, type, &ItemAsset::Type); }
};

} // namespace Vantor
