#pragma once

namespace Vantor {

enum class BodyPartType { Body, Legs, Head };

} // namespace Vantor
