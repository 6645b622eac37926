/*
 * Builds a small wardrobe by hand and checks what ClothAssets answers about it, for clothes it
 * holds and for ids it has never heard of.
 */
#include "units/skin/ClothAssets.h"

#include "platform/content/Content.h"
#include "playtest/Kinds.h"

#include <gmock/gmock.h>

using namespace Vantor;
using testing::ElementsAre;

namespace {

TEST(ClothAssets, AnswersAlsoForWhatItDoesNotKnow) {
    AddAllKinds();
    Content::Read("config/colors.txt", "RarityColors {Of: {Common: {Normal: #ff0000}, Rare: {Normal: #0000ff}}}");
    ClothAssets assets;
    assets.EmptyHat = "head_none";
    for (const char* id : {"head_none", "cap_red", "cap_sea"}) assets.Clothes[id].BodyPartsType = BodyPartType::Head;
    assets.Clothes["cap_sea"].Tier = Rarity::Rare;
    // Naming the key is enough to create an entry with default values, and the head lists below
    // must leave it out.
    assets.Clothes["shirt"];
    assets.ClothOutfits = {{"SEA", 25, {"cap_sea"}}};

    EXPECT_THAT(assets.GetClothIds(BodyPartType::Head), ElementsAre("head_none", "cap_red", "cap_sea"));
    EXPECT_THAT(assets.GetNonEmptyClothIds(BodyPartType::Head), ElementsAre("cap_red", "cap_sea"));
    // cap_sea is Rare, so it gets the blue read above: #0000ff becomes 0, 0, 1.
    EXPECT_EQ(assets.GetBackground("cap_sea"), Color(0, 0, 1));
    // An unknown id falls back to the Common color instead of failing.
    EXPECT_EQ(assets.GetBackground("a thing of the past"), Color(1, 0, 0));
    EXPECT_EQ(assets.GetClothOutfit("cap_sea")->RespectBonus, 25);
    EXPECT_EQ(assets.GetClothOutfit("cap_red"), nullptr);
    EXPECT_EQ(assets.GetPlayerDefaultClothIds().size(), 2u);
}

} // namespace
