#pragma once

#include "core/Core.h"
#include "core/persistence/BodyPartType.h"
#include "core/persistence/CharacterGender.h"
#include "core/persistence/Rarity.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "platform/math/Math.h"
#include "units/skin/MeshPlacement.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vantor::Platform {
class Material;
class Mesh;
struct Sprite;
} // namespace Vantor::Platform

namespace Vantor {

// The looks and stats of one piece of clothing.
struct ClothData {
    std::string Title;
    BodyPartType BodyPartsType = BodyPartType::Body;
    Rarity Tier = Rarity::Common;
    int Respect = 0;
    int Hp = 0;
    int Armor = 0;
    std::optional<std::shared_ptr<const Sprite>> Icon;
    bool HasBeard = false; // the beard stays visible
    bool HasHair = false;
    bool ReplaceHead = false; // a mask, not a hat
    bool TryHideHat = false;
    bool CanBeHidden = false;
    std::optional<std::shared_ptr<Material>> Look; // the material of trunk and arms, legs, or hat
    std::optional<std::shared_ptr<Mesh>> Shape; // replaces the bare trunk or hips, or is the hat's mesh
    std::optional<std::shared_ptr<Mesh>> WomanShape; // women wear this instead
    MeshPlacement HatPlacement;

    std::shared_ptr<Mesh> GetMesh(CharacterGender gender) const {
        return (gender == CharacterGender::Female && WomanShape ? WomanShape : Shape).value_or(nullptr);
    }
};

struct ClothOutfit {
    std::string Title;
    int RespectBonus = 0;
    std::vector<std::string> ClothIds;
};

// Everything that can be worn.
struct ClothAssets {
    OrderedMap<std::string, ClothData> Clothes;
    std::vector<ClothOutfit> ClothOutfits;
    std::string PlayerDefaultBody; // worn from the start
    std::string PlayerDefaultLegs;
    std::string EmptyBody; // the ids that mean "nothing worn"
    std::string EmptyLegs;
    std::string EmptyHat;
    const Object* ShopViewPrefab = nullptr; // with a ClothShopView

    const ClothData& GetClothData(std::string_view clothId) const; // an unknown id gives empty data
    const ClothOutfit* GetClothOutfit(std::string_view clothId) const;
    std::vector<std::string> GetClothIds(BodyPartType part) const;
    std::vector<std::string> GetNonEmptyClothIds(BodyPartType part) const; // not used in this city
    const std::string& GetEmptyClothId(BodyPartType part) const;
    Color GetBackground(std::string_view clothId) const; // of its card
    OrderedMap<BodyPartType, std::string> GetPlayerDefaultClothIds() const;
};

void Check(const ClothAssets& assets, Problems& problems);

} // namespace Vantor
