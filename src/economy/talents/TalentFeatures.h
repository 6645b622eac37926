#pragma once

#include "economy/talents/TalentsConfig.h"
#include "player/progress/PlayerStats.h"

#include <array>

namespace Vantor {

// A feature whose handler calls its `Apply`. All lasting effects sit in the services that it calls.
template <class F> struct TalentFeature : IFeature {
    struct Handler final : ITalentSharedHandler {
        void Process(const Talent& talent, bool onStart) override {
            if (const F* feature = talent.Feature.As<F>()) feature->Apply(talent, onStart);
        }
    };

    std::unique_ptr<ITalentSharedHandler> CreateHandler() const override { return std::make_unique<Handler>(); }
};

// A talent that has a price but no effect. Not used in this city.
struct FakeTalent final : TalentFeature<FakeTalent> {
    void Apply(const Talent&, bool) const {}

    std::string ToString() const override { return "FakeTalent"; }

    static void Describe(Describer<FakeTalent>&) {}
};

// Multiplies the drop of every few broken nodes.
struct GiveBonusResourceReward final : TalentFeature<GiveBonusResourceReward> {
    int BonusCoefficient = 0;
    std::array<int, 2> CycleMinMax{}; // nodes between two bonuses

    void Apply(const Talent& talent, bool onStart) const;
    std::string ToString() const override;

    static void Describe(Describer<GiveBonusResourceReward>& type) {
        type.Fields<&GiveBonusResourceReward::BonusCoefficient, &GiveBonusResourceReward::CycleMinMax>();
    }
};

// Makes the bat hit harder on nodes that give this resource.
struct IncreaseResourceDamage final : TalentFeature<IncreaseResourceDamage> {
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Plank;
    float DamageCoefficient = 1;

    void Apply(const Talent& talent, bool onStart) const;
    std::string ToString() const override;

    static void Describe(Describer<IncreaseResourceDamage>& type) {
        type.Fields<&IncreaseResourceDamage::ResourceType, &IncreaseResourceDamage::DamageCoefficient>();
    }
};

// Changes one of the player's stats.
struct PlayerStatModificator final : TalentFeature<PlayerStatModificator> {
    PlayerStatType StatType = PlayerStatType::MovementSpeed;
    Vantor::Modificator Modificator;

    void Apply(const Talent& talent, bool onStart) const;
    std::unique_ptr<ITalentSharedPresenter> CreatePresenter() const override;
    std::string ToString() const override;

    static void Describe(Describer<PlayerStatModificator>& type) {
        type.Fields<&PlayerStatModificator::StatType, &PlayerStatModificator::Modificator>();
    }

private:
    struct Presenter;
};

// Unlocks one of the player's skills.
struct UnlockTalentSkill final : TalentFeature<UnlockTalentSkill> {
    PlayerSkillType SkillType = PlayerSkillType::BatAttack;
    bool HasFirstQuest = false;
    std::string FirstQuestId; // a daily quest that begins with the purchase

    void Apply(const Talent& talent, bool onStart) const;
    std::string ToString() const override;

    static void Describe(Describer<UnlockTalentSkill>& type) {
        type.Fields<&UnlockTalentSkill::SkillType, &UnlockTalentSkill::HasFirstQuest, &UnlockTalentSkill::FirstQuestId>();
    }
};

} // namespace Vantor
