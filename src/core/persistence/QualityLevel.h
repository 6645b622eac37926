#pragma once

namespace Vantor {

enum class QualityLevel { Low, Medium, High };

} // namespace Vantor
