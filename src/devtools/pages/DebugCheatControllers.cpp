/*
 * Builds two cheat pages of the developer menu, one for resources and one for weapons. Each Init
 * adds the widgets to the UIDebugGroup on its own object, and their callbacks write the choice
 * into fields that the buttons read when pressed. On the weapon page, _weapon is the shared state:
 * the widgets edit it, Refresh shows it, and SpawnWeapon hands it out.
 */
#include "devtools/pages/DebugCheatControllers.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/ResourceService.h"
#include "core/services/CoroutineHost.h"
#include "economy/rewards/RewardApplyService.h"
#include "hud/feedback/ResourceAssets.h"
#include "inventory/InventoryService.h"
#include "platform/content/Content.h"
#include "ui/developer/DebugTexts.h"
#include "units/character/Player.h"

#include <ranges>

namespace Vantor {

static constexpr Color CheatBackground{0, 0, 0, 0.9f};

static UIDebugImageWidget& AddPreview(UIDebugGroup& page) {
    // Starts without a picture; the caller keeps the widget and sets one when something is
    // selected.
    UIDebugImageWidget& preview = page.AddImage(nullptr);
    preview.SetSize({300, 300});
    preview.SetBackgroundColor(CheatBackground);
    return preview;
}

// Resources

void DebugResourceController::Init() {
    auto& page = GetObject().Get<UIDebugGroup>();
    // Starts with the first resource, so that ADD and SPEND have a valid type before anything is
    // picked.
    _resourceType = MembersOf<ResourceType>().front().first;
    page.AddLabel("RESOURCES");
    // Select uses _name and _preview, which are set at the end of Init, so this callback must not
    // run before then.
    page.AddEnumWidget(_resourceType, UIDebugGroup::LayoutStyle::Grid, [this](ResourceType type) { Select(type); }, "resource_collection");
    UIDebugGroup& row = page.AddHorizontalGroup("", true);
    row.AddIntWidget("RESOURCE AMOUNT", 10, 0, 500, [this](int amount) { _resourceAmount = amount; });
    row.AddButtonWidget("ADD", [this] { Services::Get<ResourceService>().Add(_resourceType, _resourceAmount); });
    row.AddButtonWidget("SPEND", [this] { Services::Get<ResourceService>().Spend(_resourceType, _resourceAmount); });
    _name = page.AddLabelWithBackground("RESOURCE", CheatBackground);
    _preview = AddPreview(page);
}

void DebugResourceController::Select(ResourceType type) {
    _resourceType = type;
    _name->SetText(NameOf(type));
    // A resource without an icon leaves the former picture in place.
    if (auto icon = Content::Only<ResourceAssets>().TypeBindings.ValueOr(type).WhiteOutlineSprite) _preview->SetImage(icon);
}

// Weapons

static const WeaponConfigCollection& CheatCatalogue() { return Content::Only<WeaponConfigCollection>(); }

// Lists the rarities in which the catalogue has this weapon, in the order of the enum. The names
// on the widget and the index it reports both rest on this order.
static std::vector<Rarity> RaritiesOf(std::string_view id) {
    std::vector<Rarity> rarities;
    for (auto [rarity, name] : MembersOf<Rarity>())
        if (CheatCatalogue().HasRarity(id, rarity)) rarities.push_back(rarity);
    return rarities;
}

static std::vector<std::string> RarityNamesOf(std::string_view id) {
    std::vector<std::string> names;
    for (Rarity rarity : RaritiesOf(id)) names.emplace_back(NameOf(rarity));
    return names;
}

static Rarity GetRarityForWeapon(std::string_view id, int index) {
    std::vector<Rarity> rarities = RaritiesOf(id);
    // An index past the end falls back to the first rarity: with two rarities, index 1 gives the
    // second and index 4 the first. A weapon without any counts as Common.
    return rarities.empty() ? Rarity::Common : rarities[index < std::ssize(rarities) ? size_t(index) : 0];
}

void DebugWeaponController::Init() {
    constexpr int PerBatch = 5;
    using enum UIDebugGroup::LayoutStyle;
    auto& page = GetObject().Get<UIDebugGroup>();
    std::vector<std::string> ids = CheatCatalogue().GetIds(), captions;
    // Captions keep the order of the ids, so an index into one fits the other: "weapon_bat" is
    // shown as "BAT".
    for (const std::string& id : ids) captions.push_back(UpperCased(Replaced(id, "weapon_", "")));
    // Throws if the catalogue is empty, before any widget is added.
    _weapon.WeaponID = ids.at(0);

    page.AddLabel("WEAPONS");
    UIDebugGroup& batches = page.AddHorizontalGroup("", true);
    // The captions count from 1 and the batches from 0: batch 1 is labelled "6-10". They number
    // weapon ids, and each id may yield several weapons, one per rarity.
    for (int batch = 0; batch < 4; ++batch)
        batches.AddButtonWidget(
            Format("{0}-{1}", batch * PerBatch + 1, (batch + 1) * PerBatch), [this, batch] { GenerateWeapons(batch, PerBatch); });

    // The ids are captured by copy, because the local list is gone when the callback runs.
    auto selectWeapon = [this, ids](int index) {
        _weapon.WeaponID = ids[size_t(index)];
        // Each weapon has its own rarities, so the choices are replaced. No rarity is assigned
        // here; if the current one does not exist for the new weapon, UpdateWeapon blanks the name
        // and picture.
        _rarityWidget->UpdateCollection(RarityNamesOf(ids[size_t(index)]), "weapon_rarity");
        Refresh();
    };
    page.AddCollectionWidget(captions, Grid, selectWeapon, "weapons_collection");

    UIDebugGroup& numbers = page.AddHorizontalGroup("", true);
    // Levels are shown from 1 but stored from 0, so 1 becomes 0 and 100 becomes 99. Upgrades are
    // stored as shown.
    numbers.AddIntWidget("Weapon Level", 1, 1, 100, [this](int level) { _weapon.Level = std::max(level, 1) - 1; });
    _upgradeWidget = numbers.AddIntWidget("Weapon Upgrade", 0, 0, 25, [this](int upgrade) { _weapon.Upgrade = std::max(upgrade, 0); });

    auto selectRarity = [this](int index) {
        _weapon.Rarity = GetRarityForWeapon(_weapon.WeaponID, index);
        Refresh();
    };
    _rarityWidget = page.AddCollectionWidget(RarityNamesOf(ids[0]), Horizontal, selectRarity, "weapon_rarity");
    _name = page.AddLabelWithBackground("Weapon Name", CheatBackground);
    _preview = AddPreview(page);
    page.AddButtonWidget("Spawn weapon", [this] { SpawnWeapon(); });
}

void DebugWeaponController::Refresh() {
    UpdateWeaponUpgrade();
    UpdateWeapon();
}

void DebugWeaponController::UpdateWeaponUpgrade() {
    // The greatest upgrade depends on the weapon, so the widget's range is set anew on each
    // refresh. With an upgrade of 25 and a cap of 10, it shows "10" at a fraction of 10 / 10 = 1.
    int cap = WeaponStatsCalculator::GetMaxUpgrade(_weapon), capped = std::min(_weapon.Upgrade, cap);
    _upgradeWidget->SetMinMax(0, float(cap));
    _upgradeWidget->SetValues(float(capped) / float(cap), ToText(capped));
}

bool DebugWeaponController::IsSelectionKnown() const { return CheatCatalogue().HasRarity(_weapon.WeaponID, _weapon.Rarity); }

void DebugWeaponController::UpdateWeapon() {
    // Indexed by the value of the rarity, so the order must follow the enum, and a rarity above 4
    // would need another entry.
    static constexpr std::string_view Formats[] = {
        "{0}", "<color=green>{0}</color>", "<color=#00B9EC>{0}</color>", "<color=purple>{0}</color>", "<color=orange>{0}</color>"};
    bool isKnown = IsSelectionKnown();
    _name->SetText(isKnown ? Format(Formats[int(_weapon.Rarity)], CheatCatalogue().GetName(_weapon)) : "");
    // An unknown selection is hidden by zero alpha, as the old image stays set in the widget.
    _preview->SetColor({1, 1, 1, isKnown ? 1.0f : 0.0f});
    if (isKnown) _preview->SetImage(CheatCatalogue().GetIcon(_weapon));
}

// Puts the weapon straight into the inventory if a slot is free; otherwise it is handed out as a
// collectable reward, starting from the player's position and facing. An unknown selection does
// nothing.
void DebugWeaponController::SpawnWeapon() const {
    if (!IsSelectionKnown()) return;
    auto& inventory = Services::Get<InventoryService>();
    if (inventory.HasEmptyInventorySlots()) return inventory.AddWeapon(_weapon);
    const Object& player = Services::Get<Player>().GetObject();
    // Runs on CoroutineHost and not on this component, so the routine is not tied to the life of
    // the page.
    Services::Get<CoroutineHost>().StartRoutine(Services::Get<RewardApplyService>().ApplyDirectionalCollectableRewardRoutine(
        Reward::CreateWithWeaponSpecification(_weapon), player.Position(), player.Forward()));
}

void DebugWeaponController::GenerateWeapons(int pageIndex, int itemsPerPage) {
    std::vector<std::string> ids = CheatCatalogue().GetIds();
    // Page 2 with 5 per page skips 10 ids and takes the 11th to the 15th. Past the end of the
    // list, drop and take simply yield fewer or none.
    for (const std::string& id : ids | std::views::drop(pageIndex * itemsPerPage) | std::views::take(itemsPerPage)) {
        for (Rarity rarity : RaritiesOf(id)) {
            // SpawnWeapon reads _weapon, so the loop overwrites the selection and leaves it on the
            // last weapon made. Level and upgrade stay as chosen on the page.
            _weapon.WeaponID = id;
            _weapon.Rarity = rarity;
            SpawnWeapon();
        }
    }
}

} // namespace Vantor
