#pragma once

namespace Vantor {

enum class GangType { None, Razors, Moretti, Player };

} // namespace Vantor
