#include "quests/steps/SegmentDescription.h"

#include "core/utility/StringConstants.h"

namespace Vantor {

std::string QuestSegmentDescriptionService::Get(const SegmentDescriptionConfig& config) const {
    switch (config.Mode) {
    case SegmentDescriptionConfigMode::None: return {};
    case SegmentDescriptionConfigMode::Constant: return std::string(StringConstants::Find(config.ConstantMemberName));
    case SegmentDescriptionConfigMode::Input: return config.InputValue;
    }
    throw OutOfRange("Mode");
}

} // namespace Vantor
