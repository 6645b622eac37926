/*
 * Describes a rival player as plain data and declares the generator that fills it. The profile
 * refers to clothes, hair and colours by id, so it can be kept and copied without a skin, and
 * Dress applies it to one when needed. TotalRespect is stored, not computed on reading, so a
 * change of equipment calls for CalculateRespect again.
 */
#pragma once

#include "city_life/bots/BotsConfig.h"
#include "core/persistence/CharacterGender.h"
#include "core/persistence/InventoryState.h"
#include "platform/base/Random.h"

#include <optional>

namespace Vantor {

class CharacterSkin;

struct SkinSpecification {
    CharacterGender Gender = CharacterGender::Male;
    std::string HairId, SkinColorId, HairColorId, BeardId; // empty: none
};

using BotWeaponSlotSpecification = std::optional<WeaponSpecification>;

// The name, look and equipment of a rival player.
struct BotProfile {
    // One entry for each slot, nullopt where it is empty.
    std::vector<BotWeaponSlotSpecification> WeaponSlotSpecs;
    OrderedMap<BodyPartType, std::string> EquippedClothIds;
    std::string Nickname;
    SkinSpecification SkinSpec;
    int TotalRespect = 0;
    // Index into WeaponSlotSpecs; -1 if no slot holds a weapon.
    int SelectedEquippedWeaponIndex = -1;

    void Dress(CharacterSkin& skin) const;
};

// Generates random profiles for rival players.
class BotProfileGenerator {
public:
    explicit BotProfileGenerator(const BotsConfig& botsConfig) : _botsConfig(botsConfig) {}

    BotProfile Generate();
    std::string GenerateNickname();
    static int CalculateRespect(const BotProfile& profile);

private:
    std::string GeneratePrefixedNickname();
    std::string GenerateAsianNickname();
    CharacterGender GenerateGender();
    SkinSpecification GenerateSkin();
    OrderedMap<BodyPartType, std::string> GenerateClothIds(const BotsConfig::TierBinding& tier);
    BotWeaponSlotSpecification GenerateWeaponSlotSpecification(const BotsConfig::TierBinding& tier);

    RandomSource _random{NewSeed()};
    // Kept by reference, so the config must outlive the generator.
    const BotsConfig& _botsConfig;
};

} // namespace Vantor
