#pragma once

#include "core/services/Services.h"

#include <string>

namespace Vantor {

enum class SegmentDescriptionConfigMode { None, Constant, Input };

// What a step's row says: nothing, one of the game's shared texts by its name, or words of its own.
struct SegmentDescriptionConfig {
    SegmentDescriptionConfigMode Mode = SegmentDescriptionConfigMode::None;
    std::string ConstantMemberName;
    std::string InputValue;
};

class QuestSegmentDescriptionService final : public Owner, public IService {
public:
    std::string Get(const SegmentDescriptionConfig& config) const;
};

} // namespace Vantor
