/*
 * Turns one saved weapon into a panel model and writes the player's clicks back into its
 * specification. CreateModel keeps the weapon's state id, and the later handlers look the weapon
 * up again by that id instead of holding a pointer, since the saved lists can change between
 * clicks. An upgrade, a rank-up and a fitted addon edit the specification first and then go
 * through ShowChange, which rebuilds the model from the new values. A weapon must be opened before
 * those actions, because they work on the last id given.
 */
#include "inventory/info/WeaponInfoPresenter.h"

#include "combat/weapons/WeaponAddonConfigCollection.h"
#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponModificationsConfig.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/NumberExt.h"
#include "economy/progression/UICombatPowerIncreaseView.h"
#include "hud/feedback/ResourceAssets.h"
#include "inventory/info/UIWeaponInfoView.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

using Calculator = WeaponStatsCalculator;

// The blueprint type goes by the tier, so a rank-up can change which resource the next upgrade
// takes.
static ResourceType UpgradeResourceOf(const WeaponSpecification& weapon) {
    return Content::Only<WeaponConfigCollection>().GetUpgradeResourceType(Calculator::GetTier(weapon));
}

WeaponInfoPresenter::WeaponInfoPresenter(UIWeaponInfoView& view) : _view(view) {
    view.ExpandToggleClicked.Subscribe(*this, &WeaponInfoPresenter::HandleExpansionToggle);
    view.CloseClicked.Subscribe(*this, &WeaponInfoPresenter::HandleCloseRequest);
    view.UpgradeClicked.Subscribe(*this, &WeaponInfoPresenter::UpgradeSelectedWeapon);
    view.AddonWidgetClicked.Subscribe(*this, &WeaponInfoPresenter::AddonWidgetClicked);
    // The selection view reports the chosen addon through RankUpClicked. Here that means fitting
    // it, not raising a tier.
    view.AddonSelectView().RankUpClicked.Subscribe(*this, &WeaponInfoPresenter::FitAddon);
    view.AddonSelectView().CloseClicked.Subscribe(*this, [this] { _view->AddonSelectView().Hide(); });
}

// Equipped slots stay in their list when they are emptied, so a match must also have Exists set
// before it counts as a weapon.
WeaponSlotState* WeaponInfoPresenter::FindSlotState(std::string_view stateId) {
    WeaponSlotState* slot = FindBy(SavedGame().InventoryState.InventoryWeapons, stateId, &WeaponSlotState::StateId);
    if (!slot) slot = FindBy(SavedGame().InventoryState.EquippedWeapons, stateId, &WeaponSlotState::StateId);
    return slot && slot->Exists ? slot : nullptr;
}

// Returns a reference into the saved game, so a change to it is a change to the save. Throws when
// the id is in neither list; FitAddon uses FindSlotState instead and just returns.
WeaponSpecification& WeaponInfoPresenter::Weapon() const {
    WeaponSlotState* slot = FindSlotState(_stateId);
    if (!slot) throw OutOfRange(Format("The player owns no weapon {0}", _stateId));
    return slot->Specification;
}

// Opening and closing

void WeaponInfoPresenter::Open(const std::string& stateId, bool arrowsAvailable) {
    _view->Open();
    Fill(stateId, arrowsAvailable);
}

void WeaponInfoPresenter::OpenInstantly(const std::string& stateId, bool arrowsAvailable) {
    _view->OpenInstantly();
    Fill(stateId, arrowsAvailable);
}

// Sets _isOpened last, after CreateModel, which throws for an unknown id. The stats panel takes
// its remembered state without an animation.
void WeaponInfoPresenter::Fill(const std::string& stateId, bool arrowsAvailable) {
    _view->SetModel(CreateModel(stateId, arrowsAvailable));
    _view->ToggleStatsPanelInstantly(_expanded);
    _isOpened = true;
}

void WeaponInfoPresenter::CloseInstantly() {
    _view->CloseInstantly();
    // Also folds the stats panel for the next opening, whereas HandleCloseRequest leaves _expanded
    // as the player had it.
    _expanded = _isOpened = false;
}

void WeaponInfoPresenter::HandleCloseRequest() {
    _view->CloseWithAnimation();
    // Set without waiting for the animation, so IsOpened is false and ShowTutorial can end while
    // the panel is still closing.
    _isOpened = false;
}

void WeaponInfoPresenter::HandleExpansionToggle() {
    _expanded = !_expanded;
    _view->ToggleStatsPanel(_expanded);
}

// The model

static std::vector<AddonWidgetModel> GetAddonWidgetModels(const WeaponSpecification& weapon) {
    // One model per socket up to AddonSockets, even if the weapon stores fewer ids. A socket past
    // the end of the list, or one whose id has no config, is shown as empty.
    std::vector<AddonWidgetModel> sockets;
    for (int i = 0; i < WeaponInfoPresenter::AddonSockets; ++i) {
        const auto* addon =
            i < std::ssize(weapon.AddonsIds) ? Content::Only<WeaponAddonConfigCollection>().GetConfig(weapon.AddonsIds[i]) : nullptr;
        // Rarity decides how many sockets exist and Tier how many are open. With a rarity value of
        // 2 and Tier 1, sockets 0 to 2 exist, but 1 and 2 are locked until rank-ups raise the
        // tier.
        sockets.push_back({.IsExist = i <= std::to_underlying(weapon.Rarity),
            .IsLocked = i >= weapon.Tier,
            .IsEmpty = !addon,
            .BackgroundColor = addon ? Content::Only<WeaponAssets>().GetBackgroundColor(addon->Rarity) : ZeroColor,
            .Icon = addon ? addon->Icon : nullptr});
    }
    return sockets;
}

// UpgradeExist is false while a rank-up is next, so the panel never gets both offers at once. The
// wallet amounts are read afresh on each call; a model kept from before a purchase is out of date.
WeaponUpgradeModel WeaponInfoPresenter::GetUpgradeModel(const WeaponSpecification& weapon) const {
    ResourceType resource = UpgradeResourceOf(weapon);
    WeaponResources price = Calculator::CalculatePriceForUpgrade(weapon);
    return {.UpgradesAtTier = Calculator::GetUpgradesAtTier(weapon),
        .UpgradeExist = Calculator::UpgradeExist(weapon) && !Calculator::IsRankUpNext(weapon),
        .RankUp = Calculator::IsRankUpNext(weapon),
        .Blueprints = price.Blueprints,
        .CurrentBlueprints = _resourceService->Get(resource),
        .Money = price.Money,
        .CurrentMoney = _resourceService->Get(ResourceType::Dollar),
        .CurrentRankUpResource = _resourceService->Get(ResourceType::HeistGood),
        .BlueprintSprite = Content::Only<ResourceAssets>().TypeBindings.Get(resource).BlackOutlineSprite};
}

WeaponInfoModel WeaponInfoPresenter::CreateModel(const std::string& stateId, bool arrowsAvailable) {
    // Must be stored before Weapon() below, which looks the weapon up by this id. ShowChange
    // passes the same two values back in to rebuild the panel.
    _stateId = stateId;
    _arrowsAvailable = arrowsAvailable;
    const WeaponSpecification& weapon = Weapon();
    const auto& calculator = Services::Get<Calculator>();
    const auto& weapons = Content::Only<WeaponConfigCollection>();
    const auto& colors = Content::Only<WeaponStatsVisualConfig>();

    WeaponInfoModel model{.WeaponViewPrefab = weapons.GetWeaponViewPrefab(weapon),
        .WeaponName = weapons.GetName(weapon),
        .Level = Calculator::CalculateLevel(weapon),
        .MaxLevel = Calculator::GetMaxLevel(weapon),
        .Tier = Calculator::GetTier(weapon),
        .Respect = Calculator::GetCombatPower(weapon),
        .RarityColor = colors.GetRarityColor(weapon.Rarity, false),
        .RarityGlowColor = colors.GetRarityColor(weapon.Rarity, true),
        .RarityHeaderColor = colors.GetRarityHeaderColor(weapon.Rarity, false),
        .RarityHeaderGlowColor = colors.GetRarityHeaderColor(weapon.Rarity, true),
        .OutlineColor = Content::Only<WeaponAssets>().GetInventoryStrokeColor(weapon.Rarity),
        .ArrowsAvailable = arrowsAvailable,
        .UpgradeModel = GetUpgradeModel(weapon),
        .AddonWidgetModels = GetAddonWidgetModels(weapon)};

    // Without a modification the list stays empty, so the view gets no entry with a blank icon.
    if (auto type = calculator.GetWeaponModificationType(weapon); type != WeaponModificationType::None) {
        const auto& modifications = Content::Only<WeaponModificationsConfig>();
        model.WeaponModifications.push_back({modifications.GetIcon(type), modifications.GetDescription(type)});
    }
    // The view decides which stats are shown, so a new stat row needs no change here.
    for (StatType type : _view->GetStatTypes()) model.Stats.Add(type, calculator.Get(type, weapon));
    // The three sources are appended one after another without removing duplicates. A stat changed
    // both by the weapon and by an addon is listed twice.
    for (const auto& change : calculator.GetStatModifications(weapon)) model.Modified.push_back(change.Type);
    for (const auto& change : calculator.GetStatModificationsFromAddons(weapon)) model.Modified.push_back(change.Type);
    for (const auto& change : calculator.GetStatMultiplicationsFromAddons(weapon)) model.Modified.push_back(change.Type);
    return model;
}

// Upgrades

void WeaponInfoPresenter::ShowChange() {
    _hasChanged = true;
    _view->ShowUpgrade(CreateModel(_stateId, _arrowsAvailable));
}

// A rank-up takes the place of a normal upgrade when it is next, so the one button serves both.
// Only the normal path sets _hasUpgraded, which ends ShowTutorial.
void WeaponInfoPresenter::UpgradeSelectedWeapon() {
    WeaponSpecification& weapon = Weapon();
    if (Calculator::IsRankUpNext(weapon)) return RankUp();
    // Taken before the weapon changes: both the price and the resource type are worked out from
    // its present level and tier.
    WeaponUpgradeModel upgrade = GetUpgradeModel(weapon);
    if (!upgrade.IsUpgradeAvailable()) return; // never take one half of the price
    _resourceService->Spend(UpgradeResourceOf(weapon), upgrade.Blueprints);
    _resourceService->Spend(ResourceType::Dollar, upgrade.Money);
    ++weapon.Upgrade;

    AnalyticsState& analytics = Services::Get<AnalyticsStateService>().GetAnalyticsState();
    ++analytics.WeaponGeneralUpgradeSum;
    // Keeps the best level reached on one weapon. If the record is 7 and this weapon goes to 5, it
    // stays 7.
    analytics.MaxWeaponUpgrade = std::max(analytics.MaxWeaponUpgrade, weapon.Upgrade);

    ShowChange();
    _hasUpgraded = true;
    Services::Get<SoundService>().PlayUpgradeWeapon();
    StartRoutine(ShowCombatPowerRoutine());
}

Routine WeaponInfoPresenter::ShowCombatPowerRoutine() {
    // Real time, because the inventory pauses game time while it is open. The total power is read
    // after the wait, so it includes whatever changed meanwhile.
    co_await Seconds(0.3f, TimeKind::Real);
    co_await UISystem::Get<UICombatPowerIncreaseView>().TransitToNewStateRoutine(Services::Get<PlayerService>().GetTotalCombatPower());
}

// Costs one HeistGood instead of blueprints and money, and raises Tier rather than Upgrade. The
// higher tier also opens one more addon socket, see GetAddonWidgetModels.
void WeaponInfoPresenter::RankUp() {
    WeaponSpecification& weapon = Weapon();
    _resourceService->Spend(ResourceType::HeistGood, 1);
    ++weapon.Tier;
    ShowChange();
    Services::Get<SoundService>().PlayUpgradeWeapon();
}

// Addons

std::string GenerateAddonDescription(StatType stat, NumberWrapper amount, bool isMultiplicative) {
    std::string_view label = GetAddonStatLabel(stat);
    if (label.empty()) throw OutOfRange("stat");
    // Negative numbers bring their own minus sign, so only the plus is added by hand.
    std::string_view plus = amount.Float < 0 || amount.Int < 0 ? "" : "+";
    // Fractions become whole percents: 0.15 gives "+15%" and -0.1 gives "-10%". CriticalChance is
    // a fraction even when it is added rather than multiplied, so it takes this branch too. The
    // other stats fall through to one decimal or to the whole number.
    if (isMultiplicative || stat == StatType::CriticalChance) return Format("{0} \n{1}{2}%", label, plus, RoundToInt(amount.Float * 100));
    if (stat == StatType::AttackDistance) return Format("{0} \n{1}{2:F1}", label, plus, amount.Float);
    return Format("{0} \n{1}{2}", label, plus, amount.Int);
}

static std::vector<WeaponAddonModel> GetOwnedAddons() {
    const auto& configs = Content::Only<WeaponAddonConfigCollection>();
    std::vector<WeaponAddonModel> addons;
    for (const AddonState& owned : SavedGame().InventoryState.AddonStates) {
        AddonId id{owned.AddonId};
        if (!configs.GetConfig(id) || owned.Amount <= 0) continue; // from an old or edited save
        std::string text = GenerateAddonDescription(
            configs.GetFirstImprovementStat(id), configs.GetImprovementAmount(id), configs.IsImprovementMultiplicative(id));
        Color color = Content::Only<WeaponAssets>().GetBackgroundColor(configs.GetRarity(id));
        // One entry for each piece owned: an Amount of 3 gives three equal tiles instead of one
        // tile with a count.
        addons.insert(addons.end(), owned.Amount, {id, configs.GetIcon(id), text, color});
    }
    return addons;
}

void WeaponInfoPresenter::AddonWidgetClicked(int addonIndex) {
    // The selection view later hands back only the addon id, so the socket has to be remembered
    // here for FitAddon.
    _addonIndex = addonIndex;
    _view->AddonSelectView().SetModel(GetOwnedAddons());
    _view->AddonSelectView().Show();
}

// Fitting does not use up the addon. A selection that is only closed leaves the socket as it was.
void WeaponInfoPresenter::FitAddon(const AddonId& id) {
    _view->AddonSelectView().Hide();
    WeaponSlotState* slot = FindSlotState(_stateId);
    if (!slot) return;
    // The list may be shorter than the socket index, so it is padded first. With one id stored and
    // _addonIndex 3, three entries are added and the last of them is then overwritten.
    SavedList<AddonId>& sockets = slot->Specification.AddonsIds;
    while (std::ssize(sockets) <= _addonIndex) sockets.Add({""});
    sockets[_addonIndex] = id;
    ShowChange();
}

// The tutorial

// The hint covers the close button, so it is shown only while the upgrade can be bought.
Routine WeaponInfoPresenter::ShowTutorial() {
    co_await Seconds(0.55f, TimeKind::Real);
    // The order matters: Weapon() throws if the weapon is gone, so the panel must be known to be
    // open before it is called.
    if (!_isOpened || _hasUpgraded || !GetUpgradeModel(Weapon()).IsUpgradeAvailable()) co_return;
    _view->ShowTapTutorial(_view->UpgradeButton());
    // Takes the hint away when the routine leaves this scope. It holds its own view reference and
    // tests it, as the view may be gone by then.
    Undo hint([view = _view] {
        if (view) view->HideTapTutorial();
    });
    co_await Until([this] { return _hasUpgraded || !_isOpened; });
}

// Tops up the wallet with the price of the next upgrade, so the lesson cannot stall for lack of
// money. It covers blueprints and dollars but not the HeistGood of a rank-up. Being static, it
// fetches the wallet itself.
void WeaponInfoPresenter::BackupWeaponTutorial(const WeaponSpecification& weapon) {
    WeaponResources price = Calculator::CalculatePriceForUpgrade(weapon);
    auto& wallet = Services::Get<ResourceService>();
    wallet.TopUp(UpgradeResourceOf(weapon), price.Blueprints);
    wallet.TopUp(ResourceType::Dollar, price.Money);
}

} // namespace Vantor
