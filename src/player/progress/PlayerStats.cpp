/*
 * Calculates a stat from its base value and its modificators, at most one for each source. Every
 * successful change recalculates from the base and then raises ValueChanged, so listeners already
 * read the new value.
 */
#include "player/progress/PlayerStats.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

std::string Modificator::ToString() const {
    return Format("{0}{1}{2}", Value >= 0 ? "+" : "", Value, Type == ValueType::Percentage ? "%" : "");
}

float ModificatorUtility::CalculateValue(float baseValue, const Modificators& modificators) {
    float real = 0, percent = 0;
    for (const auto& [source, modificator] : modificators) (modificator.Type == ValueType::Real ? real : percent) += modificator.Value;
    // Percentages are summed and do not apply to the real additions: a base of 4 with +1 and +50%
    // gives 4 + 1 + 2 = 7, not 7.5.
    return baseValue + real + percent * baseValue / 100;
}

void Check(const PlayerStatsConfig& config, Problems& problems) {
    for (const StatConfig& stat : config.Stats)
        if (config.GetStatByType(stat.Type) != &stat) problems.Add("Stats", Format("there is a second {0}", stat.Type));
}

bool ModificatorHandler::TryAddModificator(const void* source, const Modificator& modificator) {
    // The first modificator of a source stays. A second one changes nothing and raises no event.
    if (_modificators.Contains(source)) return false;
    _modificators.Add(source, modificator);
    Recalculate();
    return true;
}

bool ModificatorHandler::TryRemoveModificator(const void* source) {
    if (!_modificators.Remove(source)) return false;
    Recalculate();
    return true;
}

void ModificatorHandler::Recalculate() {
    _value = ModificatorUtility::CalculateValue(_stat.BaseValue, _modificators);
    ValueChanged.Raise();
}

} // namespace Vantor
