#pragma once

#include "core/Core.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

struct CityData {
    std::string Name;
    std::shared_ptr<const Sprite> Icon;
};

// The names and icons of the cities. Not used in this city.
struct CityAssets {
    std::vector<CityData> Cities;

    const CityData& GetCityData(int cityIndex) const { return Cities.at(static_cast<size_t>(cityIndex)); }

    // Starts with the city before the current one. Entries outside the list are null.
    std::array<const CityData*, 4> GetFourCities(int currentCityIndex) const {
        std::array<const CityData*, 4> four{};
        for (int index = currentCityIndex - 1; const CityData*& city : four) {
            if (index >= 0 && index < std::ssize(Cities)) city = &GetCityData(index);
            ++index;
        }
        return four;
    }
};

} // namespace Vantor
