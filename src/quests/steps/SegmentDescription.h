#pragma once

#include "core/services/Services.h"

#include <string>

namespace Vantor {

enum class SegmentDescriptionConfigMode { None, Constant, Input };

// What a step's row says: nothing, a text of StringConstants by its name, or a literal text.
struct SegmentDescriptionConfig {
    SegmentDescriptionConfigMode Mode = SegmentDescriptionConfigMode::None;
    std::string ConstantMemberName;
    std::string InputValue;
};

// Resolves a SegmentDescriptionConfig to its text.
class QuestSegmentDescriptionService final : public Owner, public IService {
public:
    std::string_view Get(const SegmentDescriptionConfig& config) const;
};

} // namespace Vantor
