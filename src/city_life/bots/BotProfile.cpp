/*
 * Builds the random identity of a rival player and puts it on a character skin. Generate draws a
 * nickname and a look, then picks one tier, from which both the clothes and the weapons come, and
 * finally adds up the respect of what was drawn. The profile keeps ids, which Dress hands to the
 * skin service and CalculateRespect looks up in the content.
 */
#include "city_life/bots/BotProfile.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/random/RandomExtensions.h"
#include "core/random/WeightedEnumerableExtensions.h"
#include "units/skin/CharacterSkinAssets.h"
#include "units/skin/CharacterSkinService.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

void BotProfile::Dress(CharacterSkin& skin) const {
    auto& skins = Services::Get<CharacterSkinService>();
    skins.UpdateColors(skin, SkinSpec.Gender, SkinSpec.SkinColorId, SkinSpec.HairColorId);
    skins.UpdateMeshes(skin, SkinSpec.Gender, SkinSpec.HairId, SkinSpec.BeardId);
    skins.SetClothes(skin, SkinSpec.Gender, EquippedClothIds);
}

// The respect is computed last because it reads the clothes and weapon slots filled before it.
BotProfile BotProfileGenerator::Generate() {
    constexpr int slotCount = 4;
    BotProfile profile;
    profile.Nickname = GenerateNickname();
    profile.SkinSpec = GenerateSkin();
    const BotsConfig::TierBinding& tier = GetRandomElement(_botsConfig.TierBindings);
    profile.EquippedClothIds = GenerateClothIds(tier);
    std::vector<int> filledSlots;
    // An empty slot is stored as well, so that an index in WeaponSlotSpecs stays the slot's
    // number. With weapons in slots 0 and 2 only, filledSlots is {0, 2} and one of these is
    // selected; with none the index stays -1.
    for (int slot = 0; slot < slotCount; ++slot)
        if (profile.WeaponSlotSpecs.emplace_back(GenerateWeaponSlotSpecification(tier))) filledSlots.push_back(slot);
    if (!filledSlots.empty()) profile.SelectedEquippedWeaponIndex = Next(_random, filledSlots);
    profile.TotalRespect = CalculateRespect(profile);
    return profile;
}

std::string BotProfileGenerator::GenerateNickname() {
    return _random.Fraction() < 0.5 ? GeneratePrefixedNickname() : GenerateAsianNickname();
}

// D5 pads the number with zeros to five digits, so 42 gives the prefix followed by 00042.
std::string BotProfileGenerator::GeneratePrefixedNickname() {
    const std::string& prefix = Next(_random, Content::Only<BotAssets>().NicknamePrefixes);
    return Format("{0}{1:D5}", prefix, _random.Range(1, 10000));
}

// Splits one character set into letters and strings some of them together; a letter may occur more
// than once.
std::string BotProfileGenerator::GenerateAsianNickname() {
    std::vector<std::string> letters; // whole UTF-8 sequences
    for (char byte : Next(_random, Content::Only<BotAssets>().AsianCharacterSetTexts)) {
        // UTF-8 continuation bytes have 10 as their top bits. In E4 BD A0 only E4 opens a new
        // letter and the other two join it, so a pick never cuts a character apart. The test for
        // an empty list keeps back() valid on the first byte.
        if ((byte & 0xC0) != 0x80 || letters.empty()) letters.emplace_back();
        letters.back() += byte;
    }
    std::string nickname;
    for (int left = _random.Range(3, 7); left > 0; --left) nickname += Next(_random, letters);
    return nickname;
}

CharacterGender BotProfileGenerator::GenerateGender() { return _random.Fraction() > 0.5 ? CharacterGender::Male : CharacterGender::Female; }

SkinSpecification BotProfileGenerator::GenerateSkin() {
    SkinSpecification skin;
    skin.Gender = GenerateGender();
    const auto& choices = CharacterSkinAssets::ChoicesOf(skin.Gender);
    // A gender without hairs or beards keeps the empty id, which means none.
    if (!choices.Hairs.empty()) skin.HairId = Next(_random, choices.Hairs).Id;
    if (!choices.Beards.empty()) skin.BeardId = Next(_random, choices.Beards).Id;
    skin.SkinColorId = Next(_random, choices.SkinColors).Id;
    skin.HairColorId = Next(_random, choices.HairColors).Id;
    return skin;
}

OrderedMap<BodyPartType, std::string> BotProfileGenerator::GenerateClothIds(const BotsConfig::TierBinding& tier) {
    OrderedMap<BodyPartType, std::string> clothIds;
    for (BodyPartType part : {BodyPartType::Body, BodyPartType::Legs, BodyPartType::Head}) {
        // A fresh copy for each body part, since the filter below erases from it. A part for which
        // the tier has no clothes gets no entry in the map.
        std::vector<std::string> group = tier.ClothIdPool;
        std::erase_if(group, [&](const std::string& id) { return Content::Only<ClothAssets>().GetClothData(id).BodyPartsType != part; });
        if (!group.empty()) clothIds.Add(part, Next(_random, group));
    }
    return clothIds;
}

BotWeaponSlotSpecification BotProfileGenerator::GenerateWeaponSlotSpecification(const BotsConfig::TierBinding& tier) {
    const auto& catalogue = Content::Only<WeaponConfigCollection>();
    WeaponSpecification weapon;
    weapon.Level = GetRandomElement(tier.WeaponLevelWeights);
    weapon.Rarity = GetRandomElement(tier.WeaponRarityWeights);
    GetRandomElement(tier.WeaponGangTypeWeights); // the result is unused: no weapon belongs to a gang
    weapon.AddonsIds = {};
    // The tier's own pool replaces the whole catalogue if it has entries. The rarity is already
    // drawn by now, and only weapons that exist in it stay; if none does, the slot remains empty
    // rather than drawing another rarity.
    std::vector<std::string> ids = tier.WeaponVisualIdOverridePool.empty() ? catalogue.GetIds() : tier.WeaponVisualIdOverridePool;
    std::erase_if(ids, [&](const std::string& id) { return !catalogue.HasRarity(id, weapon.Rarity); });
    if (ids.empty()) return std::nullopt;
    weapon.WeaponID = Next(_random, ids);
    return weapon;
}

// Sums the combat power of the filled slots and the respect of the clothes: weapons of 100 and 150
// with one cloth of 20 give 270.
int BotProfileGenerator::CalculateRespect(const BotProfile& profile) {
    int respect = 0;
    for (const BotWeaponSlotSpecification& weapon : profile.WeaponSlotSpecs)
        if (weapon) respect += WeaponStatsCalculator::GetCombatPower(*weapon);
    for (const auto& [part, id] : profile.EquippedClothIds) respect += Content::Only<ClothAssets>().GetClothData(id).Respect;
    return respect;
}

} // namespace Vantor
