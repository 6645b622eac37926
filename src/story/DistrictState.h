#pragma once

#include <string>

namespace Vantor {

enum class DistrictLockState { Locked, Available, Captured }; // walled off; open; taken from its gang

struct DistrictState {
    std::string DistrictId;
    Vantor::DistrictLockState DistrictLockState = Vantor::DistrictLockState::Locked;

    bool operator==(const DistrictState&) const = default;
};

} // namespace Vantor
