#pragma once

namespace Vantor {

enum class CharacterGender { Male, Female };

} // namespace Vantor
