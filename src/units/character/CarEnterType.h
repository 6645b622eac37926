#pragma once

namespace Vantor {

enum class CarEnterType { Light, Van, Motorbike }; // which entry and exit animations are played

} // namespace Vantor
