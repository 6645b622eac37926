/*
 * Lets scripts give, spend and drop rewards, and reports the wallet, the items lying about, the
 * weapons and the rank. One reader turns words into a reward, so the three actions share one
 * notation. It takes two words from the stream, and each caller deals with whatever stands before
 * or after them.
 */
#include "combat/weapons/WeaponConfigCollection.h"
#include "core/persistence/ResourceService.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/progression/RespectService.h"
#include "economy/rewards/GeneratedWeaponRewardGenerator.h"
#include "economy/rewards/RewardApplyService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "inventory/InventoryService.h"
#include "platform/data/Enums.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "units/character/Player.h"

namespace Vantor {

// "Plank 10", "weapon_smg" or "weapon_smg Rare"
static Reward ReadReward(std::istream& words) {
    std::string name, detail;
    words >> name >> detail;
    // The name is tried as a resource first and as a weapon only after that. For a resource the
    // second word is the amount, cut to a whole number; for a weapon it is the rarity.
    if (auto type = ValueOf<ResourceType>(name)) return Reward::CreateWithResource(*type, static_cast<int>(ReadNumbers<1>(detail)[0]));
    if (!Content::Only<WeaponConfigCollection>().GetConfig(name)) throw InvalidData(Format("{0} is neither a resource nor a weapon", name));
    // A missing rarity means Common, but one that is written and not known is refused instead of
    // falling back.
    auto rarity = detail.empty() ? Rarity::Common : ValueOf<Rarity>(detail);
    if (!rarity) throw InvalidData(Format("{0} is no rarity", detail));
    return CreateNewWeaponReward(name, *rarity);
}

static void GiveReward(const std::string& rest) {
    std::istringstream words(rest);
    Reward reward = ReadReward(words);
    if (reward.IsResource()) return Services::Get<ResourceService>().Add(reward.ResourceType, reward.Amount);
    auto& inventory = Services::Get<InventoryService>();
    int count = 0;
    // The count stands after the rarity, so giving several weapons needs the rarity spelled out,
    // as in "weapon_smg Rare 3". A missing count leaves 0, and as the loop adds before it tests, 0
    // and 1 both give one weapon while 3 gives three.
    words >> count;
    do inventory.AddWeapon(reward.Weapon);
    while (--count > 0);
    // Several gifts in quick succession share the presentation that is already active, as a new
    // one starts only when there is none.
    if (!inventory.HasActiveEquipVisualisations()) inventory.StartRoutine(inventory.VisualiseWeaponsDropIn());
}

// "drop -100 24 Dollar 25" drops the reward at that place, as a killed bandit would.
static void DropReward(const std::string& rest) {
    auto [x, z] = ReadNumbers<2>(rest);
    std::istringstream words(rest);
    std::string number;
    // The text is read twice: ReadNumbers has taken the place, and here the same two words are
    // skipped. In "-100 24 Dollar 25" this drops -100 and 24, so that ReadReward begins at
    // "Dollar".
    words >> number >> number;
    auto& applier = Services::Get<RewardApplyService>();
    applier.StartRoutine(applier.ApplyCollectableRewardRoutine({ReadReward(words), {x, 1, z}}));
}

void AddLootWords() {
    ScriptRunner::AddAction("give", GiveReward);
    ScriptRunner::AddAction("spend", [](const std::string& rest) {
        std::istringstream words(rest);
        Reward price = ReadReward(words);
        Services::Get<ResourceService>().Spend(price.ResourceType, price.Amount);
    });
    ScriptRunner::AddAction("drop", DropReward);
    // Makes one fact for each member of the enum, such as "wallet.Dollar". Each function holds its
    // own copy of the type, so it does not depend on the loop variable.
    for (auto [type, name] : MembersOf<ResourceType>())
        GameFacts::Add(Format("wallet.{0}", name), [type] -> double { return Services::Get<ResourceService>().Get(type); });
    GameFacts::Add("items", [] -> double { // not counting the offers that lie in the city
        return Services::Get<CollectablesService>().ItemCount() - Services::Get<GoldBatService>().LyingCount() -
               Services::Get<ResourceRewardedCollectablesService>().LyingCount() - Services::Get<WeaponCollectablesService>().LyingCount();
    });
    GameFacts::Add("weapons.equipped", [] -> double { return Services::Get<InventoryService>().GetEquippedSlots(); });
    GameFacts::Add("respect.rank", [] -> double { return Services::Get<RespectService>().RespectRank(); });
}

} // namespace Vantor
