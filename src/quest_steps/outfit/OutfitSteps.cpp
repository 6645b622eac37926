/*
 * Implements the quest steps that change or check what the player wears and carries. They work on
 * the outfit in the saved game, which the setters write directly and the waiting steps read again
 * whenever they need it. The two shop steps share a base that leads the player to the clothes shop
 * and removes the guidance on a stop. At the end stand the content checks for the clothes configs
 * and the registration of all the steps.
 */
#include "activities/travel/GoToPointCore.h"
#include "core/persistence/StateServices.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "core/utility/StringConstants.h"
#include "hud/minimap/MinimapPresenter.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryButton.h"
#include "inventory/shop/ClothShopConfig.h"
#include "inventory/shop/ClothShopService.h"
#include "player/clothes/PlayerClothManager.h"
#include "player/hub/PlayerService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/outfit/OutfitConfigs.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/steps/StepRoutines.h"
#include "story/LastingSteps.h"
#include "ui/root/UISystem.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <optional>

namespace Vantor {

namespace {

// Returns the live state, not a copy. A change takes effect in memory at once, but reaches storage
// only with a save.
InventoryState& SavedOutfit() { return SavedGame().InventoryState; }

// A step that leads the player to the clothes shop. In a level without one it has nothing to wait for.
template <class C> class ShopStep : public RoutineSegment<C> {
public:
    using RoutineSegment<C>::RoutineSegment;

    void Stop() override {
        // The routine is stopped before the way is hidden, so that it cannot show the way again.
        RoutineSegment<C>::Stop();
        HideWay();
    }

protected:
    static bool HasShop() { return !Services::Get<LevelPreprocessConfig>().ClothShopSpawnPointPreprocessConfigs.empty(); }

    void ShowWay() {
        // The members are reached through this because the base depends on the template argument,
        // and plain names would not be looked up in it.
        _way.emplace(this->_context.Layer, this->_context.Type, _shop->GetShowAreaPosition());
        _way->StartObjectWalk();
    }

    void HideWay() {
        // May be called without a way or twice: ChangeClothes hides it at the end of its routine,
        // and Stop does so again.
        if (_way) _way->Stop();
        _way.reset();
    }

    Uses<ClothShopService> _shop;

private:
    std::optional<GoToPointCore> _way;
};

// Opens the shops and guides the first purchase.
class ChangeClothes final : public ShopStep<ChangeClothesConfig>, public IQuestsViewHandler, public IDebugSkip {
public:
    using ShopStep::ShopStep;

    std::string_view GetQuestAnnouncerText() const override { return StringConstants::BuyNewClothes; }

    void DebugSkip() override {
        // Clothes that are already owned are left out, so skipping does not give them a second
        // time.
        for (const std::string& id : _config.Ids)
            if (!_inventory->IsClothTaken(id)) _inventory->AddCloth(id);
    }

private:
    Routine Run() override {
        // Owning one of the clothes is enough to pass. The shops are still unlocked, as later play
        // may need them, but without the presentation or the guidance.
        if (!HasShop() || std::ranges::any_of(_config.Ids, [&](const std::string& id) { return _inventory->IsClothTaken(id); })) {
            _shop->UnlockShops();
            co_return;
        }
        co_await RunDetached(_shop->PresentUnlockRoutine());
        ShowWay();
        // A player who closes the shop without buying gets the purchase tutorial again at the next
        // visit. Ownership is tested only after the shop is closed, so the way stays up until
        // then.
        do {
            co_await Until([this] { return _shop->IsShopUiVisible(); });
            co_await _shop->TutorialPurchaseRoutine(_config.Ids);
            co_await Until([this] { return !_shop->IsShopUiVisible(); });
        } while (!std::ranges::all_of(_config.Ids, [&](const std::string& id) { return _inventory->IsClothTaken(id); }));
        HideWay();
        Services::Get<MinimapPresenter>().ShowShopMinimap();
    }

    Uses<InventoryService> _inventory;
};

// Lowers the prices until the player leaves the shop wearing something new.
class ClothesSales final : public ShopStep<ClothesSalesConfig> {
public:
    using ShopStep::ShopStep;

    void Stop() override {
        ShopStep::Stop();
        // Runs whenever the step is stopped, so the lower prices do not outlast it.
        _shop->RestorePrices();
    }

private:
    Routine Run() override {
        if (!HasShop()) co_return;
        _shop->CutPrices(_config.SalesPriceOff);
        ShowWay();
        // Has to be a copy: a reference would follow the player's changes and compare the outfit
        // with itself.
        const OrderedMap<BodyPartType, ClothState> before = SavedOutfit().EquippedClothes;
        // Only body parts that were covered at the start count. A player who came in a shirt can
        // add a hat and the sale goes on; another shirt ends it. Taking the shirt off is no
        // replacement, since the part is then not found.
        auto isReplaced = [](const auto& worn) {
            const ClothState* now = SavedOutfit().EquippedClothes.Find(worn.Key);
            return now && now->VisualId != worn.Value.VisualId;
        };
        do {
            // The status tells the two phases apart: Standby on the way to the shop, Running
            // inside. It falls back to Standby if the player leaves without a change.
            _status = QuestStatus::Standby;
            co_await Until([this] { return _shop->IsShopUiVisible(); });
            _status = QuestStatus::Running;
            do co_await NextFrame();
            while (_shop->IsShopUiVisible());
        } while (!before.empty() && !std::ranges::any_of(before, isReplaced)); // a player who wore nothing could never replace anything
    }
};

// Teaches the player to put a second weapon into a slot.
class ChangeEquippedWeapon final : public RoutineSegment<ChangeEquippedWeaponConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return StringConstants::EquipNewWeapon; }

private:
    bool IsNewWeaponEquipped() const { return _inventory->GetEquippedSlots() > 1; } // it may have gone straight into a slot

    Routine Run() override {
        if (IsNewWeaponEquipped()) co_return;
        Ref button = UISystem::Get<UIInventoryButton>();
        Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::InventoryButton, true, true);
        // Holds its own reference and checks it, because the button may be gone by the time this
        // runs.
        Undo restore([button] {
            if (button) button->StopTutorial();
        });
        // The button stays blocked until the new weapon lies in the bag and its equip effects are
        // over. If the weapon goes straight into a slot instead, the return in the loop releases
        // the block and ends the step.
        Undo block = button->Block();
        while (!_inventory->HasInventoryWeapons() || _inventory->HasActiveEquipVisualisations()) {
            if (IsNewWeaponEquipped()) co_return;
            co_await NextFrame();
        }
        button->StartTutorial();
        block.Now();
        co_await Until([this] { return _inventory->IsInventoryShown(); });
        // The hint on the button ends as soon as the inventory is open, before the inventory's own
        // tutorial begins.
        restore.Now();
        co_await _inventory->PresentChangeEquippedWeaponTutorialRoutine();
        while (_inventory->IsInventoryShown()) co_await NextFrame();
    }

    Uses<InventoryService> _inventory;
};

// Replaces everything that the player wears, and saves.
class SetPlayerCloth final : public InstantSegment<SetPlayerClothConfig>, public IDebugSkip {
public:
    using InstantSegment::InstantSegment;

    void DebugSkip() override {
        OrderedMap<BodyPartType, ClothState> outfit;
        for (const auto& cloth : _config.ClothToGive)
            outfit.Add(cloth.BodyPart, ClothState{DateTimeIdGenerator::Generate(), cloth.ClothId});
        // The whole map is replaced, so a body part that the config leaves out ends up without
        // clothes.
        SavedOutfit().EquippedClothes = outfit;
        Services::Get<GameStateService>().SaveSoon();
    }

private:
    void Act() override {
        // The skip already writes and saves the outfit; what a normal run adds is the refresh of
        // the visible skin.
        DebugSkip();
        Services::Get<PlayerService>().ClothManager().RefreshSkinClothes();
    }
};

// Replaces the equipped weapon slots.
class SetPlayerWeapon final : public InstantSegment<SetPlayerWeaponConfig>, public IDebugSkip {
public:
    using InstantSegment::InstantSegment;

    void DebugSkip() override {
        WriteSlots();
        Services::Get<GameStateService>().SaveSoon();
    }

private:
    void Act() override {
        WriteSlots();
        Services::Get<PlayerService>().RefreshWeapons();
    }

    // What was found since the step has run before goes into the bag: a quest that begins anew must not cost the player a gun.
    void WriteSlots() const {
        SavedList<WeaponSlotState>& slots = SavedOutfit().EquippedWeapons;
        // A copy, because matched guns are struck from it while the config is read again below.
        // Each given gun thus cancels just one slot: with one pistol given and slots holding two
        // pistols and a rifle, the first pistol is matched, and the second pistol and the rifle go
        // into the bag.
        std::vector<WeaponSpecification> given = _config.WeaponToGive;
        for (const WeaponSlotState& slot : slots) {
            auto same = std::ranges::find_if(given, [&](const WeaponSpecification& gun) { return gun.IsSameAs(slot.Specification); });
            if (same != given.end())
                given.erase(same);
            else if (slot.Exists)
                SavedOutfit().InventoryWeapons.Add(slot);
        }
        // Only now may the old slots go, since the loop above still reads them.
        slots.clear();
        for (const WeaponSpecification& weapon : _config.WeaponToGive) {
            // An entry without an id still takes up a slot, which keeps the weapons after it at
            // their configured positions.
            bool exists = !weapon.WeaponID.empty();
            slots.Add({exists ? DateTimeIdGenerator::Generate() : "", weapon, exists});
        }
        // The old index could lie beyond the end of a shorter list.
        SavedOutfit().SelectedWeaponSlotIndex = 0;
    }
};

// Waits until a gun of a rank and upgrade is equipped.
class UpgradeAnyWeapon final : public Segment<UpgradeAnyWeaponConfig> {
public:
    using Segment::Segment;

    // Nothing to start: the status is worked out from the saved slots at each poll. It is not
    // remembered, so it returns to Standby if the weapon is taken out of its slot.
    void Start() override {}

    QuestStatus GetStatus() const override {
        auto isReached = [&](const WeaponSlotState& slot) {
            return slot.Exists &&
                   std::pair(slot.Specification.Tier, slot.Specification.Upgrade) >= std::pair(_config.Tier, _config.Upgrade);
        };
        return std::ranges::any_of(SavedOutfit().EquippedWeapons, isReached) ? QuestStatus::Completed : QuestStatus::Standby;
    }
};

} // namespace

void Check(const ChangeClothesConfig& config, Problems& problems) {
    // Each id has to be sold by every shop, as the step does not choose which one the player
    // visits. An id missing from two shops is reported twice.
    for (const ClothShopConfig* shop : Content::All<ClothShopConfig>())
        for (const std::string& id : config.Ids)
            if (!shop->TryFindItemWithId(id)) problems.Add("Ids", "the shop does not sell " + id);
}

void Check(const SetPlayerClothConfig& config, Problems& problems) {
    // The search yields the first entry for a body part, so an entry that does not find itself is
    // a repeat. In hat, shirt, hat only the third is reported.
    for (const auto& cloth : config.ClothToGive)
        if (FindBy(config.ClothToGive, cloth.BodyPart, &SetPlayerClothConfig::ClothToEquip::BodyPart) != &cloth)
            problems.Add("ClothToGive", "has two clothes for one body part");
}

void AddOutfitSteps() {
    AddSegments<ChangeClothes, ClothesSales, ChangeEquippedWeapon, SetPlayerCloth, SetPlayerWeapon, UpgradeAnyWeapon>();
}

} // namespace Vantor
