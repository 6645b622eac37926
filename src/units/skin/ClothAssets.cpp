/*
 * Looks up clothes by id, body part or outfit, and lets `Check` report broken content. Lookups by
 * an unknown id don't fail: they give plain data or null. `GetEmptyClothId` ties each body part to
 * the id that stands for wearing nothing there, which both the list of wearable ids and the icon
 * rule in `Check` build on.
 */
#include "units/skin/ClothAssets.h"

#include "ui/widgets/RarityColors.h"

namespace Vantor {

// The fallback is static so that the returned reference outlives the call. It has the defaults of
// `ClothData`: common tier, no stats, no mesh.
const ClothData& ClothAssets::GetClothData(std::string_view clothId) const {
    static const ClothData plain;
    const ClothData* data = Clothes.Find(clothId);
    return data ? *data : plain;
}

// The result points into `ClothOutfits`, so it must not be kept while that vector changes. The
// first outfit with the id wins.
const ClothOutfit* ClothAssets::GetClothOutfit(std::string_view clothId) const {
    for (const ClothOutfit& outfit : ClothOutfits)
        if (Contains(outfit.ClothIds, clothId)) return &outfit;
    return nullptr;
}

std::vector<std::string> ClothAssets::GetClothIds(BodyPartType part) const {
    std::vector<std::string> ids;
    for (const auto& [id, data] : Clothes)
        if (data.BodyPartsType == part) ids.push_back(id);
    return ids;
}

std::vector<std::string> ClothAssets::GetNonEmptyClothIds(BodyPartType part) const {
    std::vector<std::string> ids = GetClothIds(part);
    std::erase(ids, GetEmptyClothId(part));
    return ids;
}

const std::string& ClothAssets::GetEmptyClothId(BodyPartType part) const {
    switch (part) {
    case BodyPartType::Body: return EmptyBody;
    case BodyPartType::Legs: return EmptyLegs;
    case BodyPartType::Head: return EmptyHat;
    }
    // Reached by a value that has no case above; a new body part needs its own empty id.
    throw OutOfRange("bodyPartsType");
}

Color ClothAssets::GetBackground(std::string_view clothId) const { return RarityColors::Get(GetClothData(clothId).Tier).Normal; }

// The head gets no entry, so callers must not expect one for each body part.
OrderedMap<BodyPartType, std::string> ClothAssets::GetPlayerDefaultClothIds() const {
    OrderedMap<BodyPartType, std::string> ids;
    ids[BodyPartType::Body] = PlayerDefaultBody;
    ids[BodyPartType::Legs] = PlayerDefaultLegs;
    return ids;
}

void Check(const ClothAssets& assets, Problems& problems) {
    auto needs = [&](std::string_view field, const std::string& id) {
        if (!assets.Clothes.Find(id)) problems.Add(field, "names no cloth: " + id);
    };
    needs("PlayerDefaultBody", assets.PlayerDefaultBody);
    needs("PlayerDefaultLegs", assets.PlayerDefaultLegs);
    needs("EmptyBody", assets.EmptyBody);
    needs("EmptyLegs", assets.EmptyLegs);
    needs("EmptyHat", assets.EmptyHat);
    // A cloth may lack an icon only if it is the empty one of its own body part.
    for (const auto& [id, cloth] : assets.Clothes)
        if (!cloth.Icon && id != assets.GetEmptyClothId(cloth.BodyPartsType)) problems.Add("Clothes", id + " needs an Icon");
    for (const ClothOutfit& outfit : assets.ClothOutfits) {
        // Compares addresses: the search stops at the first outfit with this title, so a later one
        // with the same title is reported.
        if (FindBy(assets.ClothOutfits, outfit.Title, &ClothOutfit::Title) != &outfit)
            problems.Add("ClothOutfits", "has two named " + outfit.Title);
        for (const std::string& id : outfit.ClothIds) {
            needs("ClothOutfits", id);
            // The outfit can't be null, as the id was just read from one. An id listed in the
            // first and third outfits is found in the first, so the third one's entry has another
            // address and is reported. A cloth thus belongs to one outfit at most.
            if (FindBy(assets.GetClothOutfit(id)->ClothIds, id) != &id) problems.Add("ClothOutfits", "lists a cloth twice: " + id);
        }
    }
}

} // namespace Vantor
