/*
 * Turns a step's description record into the text for its mode.
 */
#include "quests/steps/SegmentDescription.h"

#include "core/utility/StringConstants.h"

namespace Vantor {

std::string_view QuestSegmentDescriptionService::Get(const SegmentDescriptionConfig& config) const {
    switch (config.Mode) {
    case SegmentDescriptionConfigMode::None: return {};
    case SegmentDescriptionConfigMode::Constant: return StringConstants::Find(config.ConstantMemberName);
    // The view points into the record, so it must not be used after the record is gone.
    case SegmentDescriptionConfigMode::Input: return config.InputValue;
    }
    throw OutOfRange("Mode");
}

} // namespace Vantor
