/*
 * Turns talent data into game effects and cell texts. Each Apply forwards the feature's values to
 * a service, so the features themselves keep no state. The presenters here have no fields either:
 * one instance can fill many cells, since Setup takes what it shows from the talent it is given.
 */
#include "economy/talents/TalentFeatures.h"

#include "economy/talents/TalentBonusRewardService.h"
#include "economy/talents/UITalentElement.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "player/progress/PlayerStatsService.h"

#include <cctype>

namespace Vantor {

// Upper-cases a text, except for its rich-text tags.
static std::string InCapitals(std::string text) {
    // At '<' the flag is set before the letter is tested, so "a<br>b" becomes "A<br>B". The cast
    // is needed because toupper does not accept negative char values.
    for (bool isTag = false; char& letter : text) {
        if (letter == '<' || letter == '>') isTag = letter == '<';
        if (!isTag) letter = char(std::toupper(static_cast<unsigned char>(letter)));
    }
    return text;
}

struct TalentDefaultPresenter final : ITalentSharedPresenter {
    void Setup(UITalentElement& element, const Talent& talent) override {
        element.SetIcon(Content::Only<TalentsAssets>().Items.ValueOr(talent.Icon));
        element.SetDescription(InCapitals(talent.Title) + "<br>" + InCapitals(talent.Description));
    }
};

std::unique_ptr<ITalentSharedPresenter> IFeature::CreatePresenter() const { return std::make_unique<TalentDefaultPresenter>(); }

void GiveBonusResourceReward::Apply(const Talent&, bool) const {
    // The call overwrites the multiplier and restarts the cycle at its minimum, so with several
    // such talents the one applied last counts.
    Services::Get<TalentBonusRewardService>().AddBonusReward(BonusCoefficient, CycleMinMax[0], CycleMinMax[1]);
}

std::string GiveBonusResourceReward::ToString() const { return Format("Give farm bonus by {0}", BonusCoefficient); }

void IncreaseResourceDamage::Apply(const Talent&, bool) const {
    Services::Get<PlayerFarmerTool>().AddBonusDamage(ResourceType, DamageCoefficient);
}

std::string IncreaseResourceDamage::ToString() const { return Format("Increase {0} damage by {1}", ResourceType, DamageCoefficient); }

struct PlayerStatModificator::Presenter final : ITalentSharedPresenter {
    void Setup(UITalentElement& element, const Talent& talent) override {
        const auto* feature = talent.Feature.As<PlayerStatModificator>();
        if (!feature) return;
        const auto* asset = Content::Only<PlayerStatsAssets>().GetAssetByType(feature->StatType);
        // The check of TalentsConfig reports the same gap as a problem.
        if (!asset) throw KeyNotFound(Format("PlayerStatsAssets has no {0}", feature->StatType));
        element.SetIcon(asset->Icon);
        // The value goes on top in large type, the title below it. Both texts are filled in before
        // InCapitals runs, so the inserted modificator and stat title are capitalised too.
        element.SetDescription(Format("<size=50>{0}</size><br>{1}", InCapitals(Format(talent.Description, feature->Modificator.ToString())),
            InCapitals(Format(talent.Title, asset->Title))));
    }
};

std::unique_ptr<ITalentSharedPresenter> PlayerStatModificator::CreatePresenter() const { return std::make_unique<Presenter>(); }

void PlayerStatModificator::Apply(const Talent& talent, bool) const {
    // The talent's address goes along, so two talents that change the same stat are told apart.
    Services::Get<PlayerStatsService>().AddModificator(StatType, &talent, Modificator);
}

std::string PlayerStatModificator::ToString() const { return Format("Upgrade stat: {0} {1}", StatType, Modificator.ToString()); }

void UnlockTalentSkill::Apply(const Talent&, bool onStart) const {
    PlayerSkillBlocker& skills = Services::Get<PlayerSkillBlocker>();
    // The first quest belongs to a fresh purchase. When bought talents are applied again at the
    // start of a level, the skill is unlocked plainly, or the quest would be asked for each time.
    HasFirstQuest && !onStart ? skills.UnlockWithFirstQuest(SkillType, FirstQuestId) : skills.Unlock(SkillType);
}

std::string UnlockTalentSkill::ToString() const { return Format("Unlock {0}", SkillType); }

} // namespace Vantor
