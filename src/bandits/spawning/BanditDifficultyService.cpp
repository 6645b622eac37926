/*
 * Keeps each bandit's combat power and turns it into factors when a state asks. AddBandit must
 * come before that question, since an unknown bandit gets plain factors of 1, just as all do
 * before the unlock.
 */
#include "bandits/spawning/BanditDifficultyService.h"

#include "core/utility/CollectionExtensions.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

void BanditDifficultyService::OnStart() {
    // Covers a quest step done before this start; later ones have to call UnlockService.
    if (Services::Get<QuestLineStateService>().IsAnyDone<UnlockBanditDifficultyConfig>()) UnlockService();
}

void BanditDifficultyService::OnUpdate() {
    constexpr float reducement = 0.8f;
    Uses<CharacterUnitService> units;
    // Set again on every update for as long as the character is listed.
    for (const Ref<Character>& character : _fakeDifficulty) // a dying bandit is still listed, but has no unit
        if (_banditsCombatPower.Contains(character) && units->IsExist(character.Get())) units->SetDamageReducement(*character, reducement);
}

void BanditDifficultyService::AddBandit(Character& bandit, int banditPower) {
    if (!_banditsCombatPower.Contains(bandit)) _banditsCombatPower.Add(bandit, banditPower);
}

void BanditDifficultyService::RemoveFakeDifficultyCharacter(Character& character) { RemoveFirst(_fakeDifficulty, Ref(character)); }

BanditDifficultyMultiplier BanditDifficultyService::MultiplierOf(const Character& bandit) {
    const int* power = _banditsCombatPower.Find(bandit);
    if (!_isUnlocked || !power) return {};
    // _currentDifficulty is shared by all bandits, so it is refreshed for this one's power before
    // it is read.
    RefreshDifficulty(*power);
    return _currentDifficulty ? *_currentDifficulty : BanditDifficultyMultiplier();
}

void BanditDifficultyService::RefreshDifficulty(int enemyPower) {
    if (!Services::Get<PlayerService>().ReadyToCalculateTotalPower()) return;
    // Null if no binding has this hardness; MultiplierOf then falls back to factors of 1.
    _currentDifficulty = _config.FromHardnessToDifficultyMultiplier(GetHardnessRelativeToPower(enemyPower));
}

CombatPowerHardnessType BanditDifficultyService::GetHardnessRelativeToPower(int enemyPower) const {
    auto& player = Services::Get<PlayerService>();
    // Checked here as well because this method can be called without RefreshDifficulty.
    if (!player.ReadyToCalculateTotalPower()) return CombatPowerHardnessType::None;
    return _config.GetHardnessLevel(player.GetTotalCombatPower(), enemyPower);
}

} // namespace Vantor
