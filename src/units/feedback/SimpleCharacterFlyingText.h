#pragma once

#include "platform/base/Tables.h"
#include "units/character/Character.h"

#include <string_view>

namespace Vantor::Platform {
class WorldText;
}

namespace Vantor {

enum class FlyingType { Normal, Error, Reload, Bonus };

struct FlyingTextAssets {
    OrderedMap<FlyingType, const WorldText*> Elements; // one per FlyingType
};

void Check(const FlyingTextAssets& assets, Problems& problems);

// Shows a short text that rises above a character and fades.
class SimpleCharacterFlyingText {
public:
    explicit SimpleCharacterFlyingText(FlyingType flyingType) : _flyingType(flyingType) {}

    void ShowText(const Character& character, std::string_view message) const { ShowText(character.Position(), message); }

    void ShowText(Vector3 position, std::string_view message) const;

private:
    FlyingType _flyingType;
};

} // namespace Vantor
