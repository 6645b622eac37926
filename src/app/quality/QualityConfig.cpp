/*
 * Finds the settings of a quality level by its value, not by its position in the list; Check
 * reports each level that has no entry, which the lookup would answer with an exception.
 */
#include "app/quality/QualityConfig.h"

#include "core/Core.h"
#include "platform/data/Enums.h"

namespace Vantor {

const QualityLevelConfig& QualityServiceConfig::GetQualityLevelConfig(QualityLevel level) const {
    auto* found = FindBy(QualityLevels, level, &QualityLevelConfig::QualityLevel);
    if (!found) throw KeyNotFound("QualityServiceConfig lacks a level");
    return *found;
}

void Check(const QualityServiceConfig& config, Problems& problems) {
    for (auto [level, name] : MembersOf<QualityLevel>())
        if (!Contains(config.QualityLevels, level, &QualityLevelConfig::QualityLevel))
            problems.Add("QualityLevels", "has no " + std::string(name));
}

} // namespace Vantor
