/*
 * Keeps the saved inventory lists, the cells of the grid and the player's live weapons in step.
 * Grid events edit the saved lists and update the combat power without rebuilding cells, while
 * mode changes, salvage and a changed weapon rebuild the whole model through RefreshInventory.
 * That method does nothing while the window is closed or fading, so a step that needs a rebuild
 * must run after _isOpened is set and before _hiding starts. Init must come before the other
 * calls, since it makes the salvage handler and info presenter they use. Tutorials take turns
 * through _isInTutorial.
 */
#include "inventory/screen/InventoryPresenter.h"

#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/time/GameTimeService.h"
#include "core/utility/ArrayExtensions.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "inventory/InventoryItemFactory.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/info/InfoPresenter.h"
#include "inventory/screen/InventoryTutorials.h"
#include "inventory/screen/SalvageHandler.h"
#include "inventory/screen/UIInventoryButton.h"
#include "inventory/screen/UIInventoryView.h"
#include "platform/base/Text.h"
#include "player/clothes/PlayerClothManager.h"
#include "player/farming/PlayerMeleeView.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/sound/SoundService.h"

#include <algorithm>

namespace Vantor {

// Keeps references to the notification list, the factory and parts of the saved game, so these
// must outlive the presenter and stay the same objects.
InventoryPresenter::InventoryPresenter(std::vector<std::string>& notificationIds, const InventoryItemFactory& itemFactory)
    : _notificationIds(notificationIds),
      _itemFactory(itemFactory),
      _state(SavedGame().InventoryState),
      _playerState(SavedGame().PlayerState),
      _view(UISystem::Get<UIInventoryView>()) {}

// Defined here because the header only forward declares InfoPresenter and SalvageHandler, and
// destroying them needs the full types.
InventoryPresenter::~InventoryPresenter() = default;

InventoryViewController& InventoryPresenter::Grid() const { return _view->Controller(); }

void InventoryPresenter::Init() {
    using P = InventoryPresenter;
    _view->Init();
    UISystem::Get<UIInventoryButton>().Click.Subscribe(*this, &P::ShowInventoryView);
    _view->CloseButtonClicked.Subscribe(*this, &P::Close);
    _view->PlayerNameUpdated.Subscribe(*this, &P::OnPlayerNameUpdated);

    Grid().WeaponEquipped.Subscribe(*this, &P::OnWeaponEquipped);
    Grid().WeaponRemoved.Subscribe(*this, &P::OnWeaponRemoved);
    Grid().WeaponSwapped.Subscribe(*this, &P::OnWeaponSwapped);
    Grid().WeaponDeleted.Subscribe(*this, &P::OnWeaponDeleted);
    Grid().ClothSlotChanged.Subscribe(*this, &P::OnClothSlotChanged);
    // The event can only switch the warning off; nothing in this class switches it on again.
    Grid().ShowDeleteWarningToggled.Subscribe(*this, [this] { _state.ShowDeleteWarning = false; });

    _salvageHandler = Make<SalvageHandler>(Grid(), _view->SalvageView(), _state);
    // The handle is kept so that SetSalvageMode can stop a salvage that is still running.
    _salvageHandler->SalvageButtonClicked.Subscribe(*this, [this] { _salvaging = StartRoutine(SalvageRoutine()); });
    _salvageHandler->SalvageModeEntered.Subscribe(*this, [this] { SetSalvageMode(true); });
    _salvageHandler->SalvageModeExitted.Subscribe(*this, [this] { SetSalvageMode(false); });

    _infoPresenter = Make<InfoPresenter>();
    _infoPresenter->Init();
    Grid().InfoClicked.Subscribe(*_infoPresenter, &InfoPresenter::OnInfoClicked);
    _infoPresenter->InfoClosed.Subscribe(*this, &P::OnInfoClose);

    // Restores both modes from the finished quests, so a game loaded after the tutorials has its
    // buttons from the start. The window is still closed, so the refresh inside SetUpgradeMode
    // does nothing.
    const auto& line = Services::Get<QuestLineStateService>();
    SetUpgradeMode(line.IsAnyDone<UpgradeTutorialFirstStageConfig>());
    _salvageHandler->SetSalvageButtonEnabled(line.IsAnyDone<SalvageTutorialConfig>());
}

// Opening and closing

static void SetInventoryCamerasActive(bool isActive) {
    UISystem::GetCharacterCamera().SetActive(isActive);
    UISystem::GetWeaponCamera().SetActive(isActive);
}

void InventoryPresenter::ShowInventoryView() {
    // Reopening during the fade must stop the hiding first. Otherwise RefreshInventory would
    // return early, and the routine would later switch the cameras off under an open window.
    _hiding.Stop();
    _isOpened = true;
    _pause = Services::Get<GameTimeService>().Pause();
    Services::Get<CameraSceneSetup>().MinimapCamera().SetEnabled(false);
    SetInventoryCamerasActive(true);
    RefreshInventory();
    _notificationIds.clear(); // the cells keep their marks until the next refresh

    auto& counters = UISystem::Get<UIResourceCountersPanel>();
    // Clears the counters, then brings up the blueprint types the player holds at least one of.
    // Close restores the full set.
    counters.SetVisibleOnly({});
    for (ResourceType type : ResourceService::BlueprintTypes)
        if (_resourceService->Get(type) > 0) counters.MoveToTop(type);
}

// A second call during the fade does nothing. Salvage mode is left before _hiding starts, because
// the rebuild that it triggers is skipped once the routine runs.
void InventoryPresenter::Close() {
    if (!_isOpened || _hiding.IsRunning()) return;
    _infoPresenter->CloseInstantly();
    SetSalvageMode(false);
    UISystem::Get<UIResourceCountersPanel>().ActivateAllCounters();
    _hiding = StartRoutine(HideRoutine());
}

Routine InventoryPresenter::HideRoutine() {
    // The minimap returns before the fade, but the inventory cameras stay on until it ends, so the
    // character and weapon do not vanish from a window still in view. _isOpened and the pause also
    // last until then.
    Services::Get<CameraSceneSetup>().MinimapCamera().SetEnabled(true);
    co_await _view->Hide();
    SetInventoryCamerasActive(false);
    _isOpened = false;
    _pause.Now();
}

void InventoryPresenter::RefreshInventory() {
    if (!_isOpened || _hiding.IsRunning()) return;
    // The salvage handler holds the mode, so a rebuild never changes it. In salvage mode the
    // equipment, the upgrade hints and the close button are hidden; the way out is the salvage
    // view's own close button.
    bool isSalvageMode = _salvageHandler->IsShown();
    _view->SetModel(CreateModel(!isSalvageMode));
    _view->Show();
    _view->SetEquipmentShown(!isSalvageMode);
    _view->CloseButton().SetActive(!isSalvageMode);
    if (!isSalvageMode) return Grid().SetEquipBehaviour();
    Grid().SetSalvageBehaviour();
    _salvageHandler->Show(); // the new cells have no marks
}

InventoryModel InventoryPresenter::CreateModel(bool canShowUpgrade) const {
    InventoryModel model;
    // An empty slot still gets a blank model, so positions in the model match the slot indices
    // that the grid events send back.
    for (const WeaponSlotState& slot : _state.EquippedWeapons)
        model.EquippedWeapons.push_back(
            slot.Exists ? _itemFactory.CreateWeaponModel(slot.StateId, slot.Specification, canShowUpgrade, _questNotificationEnabled)
                        : WeaponItemModel());
    // The last argument is false because the quest mark belongs to equipped weapons.
    for (const WeaponSlotState& slot : _state.InventoryWeapons)
        model.InventoryWeapons.push_back(_itemFactory.CreateWeaponModel(slot.StateId, slot.Specification, canShowUpgrade, false));
    for (const auto& [part, cloth] : _state.EquippedClothes) model.EquippedClothes.Add(part, _itemFactory.CreateClothModel(cloth));
    for (const ClothState& cloth : _state.InventoryClothes) model.InventoryClothes.push_back(_itemFactory.CreateClothModel(cloth));
    for (auto [type, name] : MembersOf<ResourceType>())
        if (int count = _resourceService->Get(type); count > 0)
            model.Resources.push_back({Content::Only<ResourceAssets>().TypeBindings.Get(type).BlackOutlineSprite, count});

    model.ShowDeleteWarning = _state.ShowDeleteWarning;
    model.PlayerName = _playerState.PlayerName;
    model.ToolIcon = Content::Only<MeleeFarmerAssets>().GetIcon(_playerState.ToolLevel);
    // ToolLevel counts from zero, so a saved 0 is shown as "LVL 1".
    model.ToolLevel = Format("LVL {0}", _playerState.ToolLevel + 1);
    model.HasHome = Services::Get<QuestLineStateService>().IsAnyDone<UnlockHomeConfig>();
    model.TotalCombatPower = _playerService->GetTotalCombatPower();
    return model;
}

void InventoryPresenter::SetQuestNotification(bool enabled) {
    // Stored even while the window is closed; the next opening then shows the mark.
    _questNotificationEnabled = enabled;
    RefreshInventory();
}

bool InventoryPresenter::HasUpgradeEnabled() const { return Grid().ShowInfoButton; }

void InventoryPresenter::SetUpgradeMode(bool isOn) {
    // The grid's flag is the only record of this mode. The exchange compares the old value with
    // the new one, so setting the same mode twice costs no rebuild.
    if (std::exchange(Grid().ShowInfoButton, isOn) != isOn) RefreshInventory(); // adds or removes the cells' info buttons
}

void InventoryPresenter::ShowButtonUpgradeArrow(bool hasUpgrade) {
    UISystem::Get<UIInventoryButton>().SetArrowActive(hasUpgrade && HasUpgradeEnabled());
}

// What the player changes

void InventoryPresenter::OnWeaponEquipped(const std::string& stateId, int slotIndex) {
    // The weapon must be in the bag, as its index is used directly. It is copied into the slot
    // before its bag entry is removed, and a replaced weapon goes to the end. With bag A, B and C
    // in the slot, equipping A leaves A in the slot and B, C in the bag.
    WeaponSlotState& slot = _state.EquippedWeapons[slotIndex];
    int index = InventoryUtils::FindWeapon(_state.InventoryWeapons, stateId);
    WeaponSlotState replaced = std::exchange(slot, _state.InventoryWeapons[index]);
    _state.InventoryWeapons.RemoveAt(index);
    if (replaced.Exists) _state.InventoryWeapons.Add(replaced);
    RefreshProgress();
}

void InventoryPresenter::OnWeaponRemoved(int slotIndex) {
    // The slot is overwritten with an empty state rather than erased, so the other slots keep
    // their indices.
    _state.InventoryWeapons.Add(std::exchange(_state.EquippedWeapons[slotIndex], WeaponSlotState::CreateEmpty()));
    RefreshProgress();
}

void InventoryPresenter::OnWeaponSwapped(int fromSlotIndex, int toSlotIndex) {
    std::swap(_state.EquippedWeapons[fromSlotIndex], _state.EquippedWeapons[toSlotIndex]);
    RefreshProgress();
}

void InventoryPresenter::OnWeaponDeleted(const std::string& stateId) {
    // The event does not tell where the weapon was, so both lists are searched. An equipped one
    // leaves an empty slot behind, while a bag entry is erased.
    if (int slot = InventoryUtils::FindWeapon(_state.EquippedWeapons, stateId); slot >= 0)
        _state.EquippedWeapons[slot] = WeaponSlotState::CreateEmpty();
    if (int index = InventoryUtils::FindWeapon(_state.InventoryWeapons, stateId); index >= 0) _state.InventoryWeapons.RemoveAt(index);
    RefreshProgress();
}

void InventoryPresenter::OnClothSlotChanged(InventoryEventType eventType, BodyPartType part, const std::string& stateId) {
    auto& bag = _state.InventoryClothes;
    int index = InventoryUtils::FindCloth(bag, stateId);
    ClothState* worn = _state.EquippedClothes.Find(part);
    switch (eventType) {
    case InventoryEventType::Equipped:
    case InventoryEventType::Swapped:
        // What is worn decides the action, not the event type. With something on that body part,
        // the two pieces trade places and the bag keeps its length; with nothing there, the piece
        // moves out of the bag.
        if (worn) {
            std::swap(*worn, bag[index]);
        } else {
            _state.EquippedClothes.Add(part, bag[index]);
            bag.RemoveAt(index);
        }
        break;
    case InventoryEventType::Removed: bag.Add(_state.EquippedClothes.Take(part)); break;
    case InventoryEventType::Deleted:
        // The id is compared because the deleted piece may be in the bag while another is worn on
        // the same part. For a worn piece the bag index is negative, so the second test skips the
        // bag.
        if (worn && worn->StateId == stateId) _state.EquippedClothes.Remove(part);
        if (index >= 0) bag.RemoveAt(index);
        break;
    }
    RefreshProgress();
    // Weapons need no such step, but a change of clothes must also reach the player's model.
    _playerService->ClothManager().RefreshSkinClothes();
}

// Refreshes the weapons before reading the total for the view. It leaves the cells alone, as the
// grid events that lead here come from the grid itself.
void InventoryPresenter::RefreshProgress() {
    _playerService->RefreshWeapons();
    _view->ShowTotalCombatPower(_playerService->GetTotalCombatPower());
}

// The gun in the player's hand keeps the numbers that it was given, so it needs a refresh too.
void InventoryPresenter::OnInfoClose() {
    if (!_infoPresenter->HasWeaponChanged()) return;
    _playerService->RefreshWeapons();
    RefreshInventory();
}

// A saved game without a name counts as a new one, so a blank name is refused.
void InventoryPresenter::OnPlayerNameUpdated(const std::string& name) {
    // Only spaces count as blank, and a name such as " Bo " keeps its spaces. On refusal the
    // rebuild puts the saved name back into the view.
    if (name.find_first_not_of(' ') != std::string::npos)
        _playerState.PlayerName = name;
    else
        RefreshInventory();
}

// Salvage

void InventoryPresenter::EnableSalvageMode() { _salvageHandler->SetSalvageButtonEnabled(true); }

void InventoryPresenter::DisableSalvageMode() { _salvageHandler->SetSalvageButtonEnabled(false); }

void InventoryPresenter::TutorialSalvageMode() {
    EnableSalvageMode();
    // A closed or fading window must be opened first, because the rebuild in SetSalvageMode would
    // otherwise be skipped.
    if (!_isOpened || _hiding.IsRunning()) ShowInventoryView();
    SetSalvageMode(true);
}

void InventoryPresenter::SetSalvageMode(bool isOn) {
    // The handler's own events lead here too, so asking for the mode that is already on must do
    // nothing.
    if (isOn == _salvageHandler->IsShown()) return;
    _salvaging.Stop();
    // Must come before the refresh, which reads IsShown to choose the layout.
    isOn ? _salvageHandler->Show() : _salvageHandler->Hide();
    RefreshInventory();
}

Routine InventoryPresenter::SalvageRoutine() {
    _salvageHandler->StartSalvageItems();
    Services::Get<SoundService>().PlaySalvage();
    Grid().PlaySalvageItemsAnimation(_salvageHandler->GetSelectedItems());
    // Real time, since game time is paused while the window is open. The cells are rebuilt after
    // the wait, so the animation can play on the old ones. The mode stays on, ready for another
    // selection.
    co_await Seconds(0.5f, TimeKind::Real);
    _salvageHandler->StopSalvageItems();
    RefreshInventory();
}

// Tutorials

// A quest step and the inventory's own tutorials may ask at the same time, and the player may be anywhere in the window.
RoutineOf<Undo> InventoryPresenter::BeginTutorial(bool locksCloseButton) {
    while (_isInTutorial || !_isOpened || _hiding.IsRunning()) co_await NextFrame();
    // There is no wait between the end of the loop and this line, so two tutorials waiting for the
    // same turn cannot both get through.
    _isInTutorial = true;
    SetSalvageMode(false);
    Grid().CancelEquipSlotSelection();
    _view->ShowInventoryTab();
    _view->CloseButton().SetInteractable(!locksCloseButton);
    // The caller must keep the returned Undo for the whole lesson: releasing it ends the turn and
    // unlocks the close button. Both references are tested, because the presenter or the view may
    // be gone by then.
    co_return Undo([presenter = Ref(*this), view = _view] {
        if (presenter) presenter->_isInTutorial = false;
        if (view) view->CloseButton().SetInteractable(true);
    });
}

Routine InventoryPresenter::EquipWeaponTutorialRoutine() {
    // The variable is never read, but its lifetime holds the tutorial turn until the routine ends.
    Undo tutorial = co_await BeginTutorial(true);
    co_await EquipFirstWeaponRoutine(0);
}

Routine InventoryPresenter::AddEquippedWeaponTutorialRoutine() {
    Undo tutorial = co_await BeginTutorial(false);
    // Fills slot index 1, the second one, and leaves the close button usable, so the player may
    // walk away from this lesson.
    co_await EquipFirstWeaponRoutine(1);
}

Routine InventoryPresenter::EquipFirstWeaponRoutine(int slotIndex) {
    _infoPresenter->CloseInstantly();
    // The search below would return the end iterator for an empty bag, which must not be read.
    if (_state.InventoryWeapons.empty()) co_return;
    // Compares combat power first and rarity second: of two weapons with power 120, the rarer one
    // wins.
    auto rank = [](const WeaponSlotState& slot) { return std::pair(InventoryUtils::GetCombatPower(slot), slot.Specification.Rarity); };
    auto first = std::ranges::max_element(_state.InventoryWeapons, {}, rank); // the bag shows this one first
    co_await _view->EquipInventoryWeaponToPositionRoutine(slotIndex, first->StateId);
}

Routine InventoryPresenter::UpgradeEquippedWeaponTutorialRoutine() {
    Undo tutorial = co_await BeginTutorial(true);
    EnableUpgradeMode();
    // EnableUpgradeMode rebuilds only if the mode was off, so this call is needed when it was on
    // already.
    RefreshInventory(); // the quest may have given a gun since the window opened
    // Each pass picks the strongest weapon afresh, since the player may have changed the slots
    // while the routine waited. Once that weapon has an upgrade, or no weapon is equipped, the
    // lesson is over and the mark is removed.
    while (!_infoPresenter->IsOpened()) {
        const WeaponSlotState* strongest = InventoryUtils::FindStrongest(_state.EquippedWeapons);
        if (!strongest || strongest->Specification.Upgrade > 0) co_return SetQuestNotification(false);
        // A copy, because the saved slot can change during the waits below.
        WeaponSlotState weapon = *strongest;
        co_await _view->SelectEquippedWeaponRoutine(weapon.StateId);
        // Done before the panel opens, so that the panel's first model already counts the added
        // money and blueprints.
        _infoPresenter->BackupWeaponTutorial(weapon.Specification);
        co_await _view->OpenWeaponInfoRoutine(weapon.StateId, [this] { return _infoPresenter->IsOpened(); });
        // Gives up a frame before trying again, so the loop cannot spin without letting the game
        // run.
        if (!_infoPresenter->IsOpened()) co_await NextFrame();
    }
    co_await _infoPresenter->ShowUpgradeTutorial();
    while (_infoPresenter->IsOpened()) co_await NextFrame();
    SetQuestNotification(false);
    // The tutorial turn and the locked close button are held for this half second too.
    co_await Seconds(0.5f, TimeKind::Real);
}

// The bag's first clothes, and plain pistols, the latest first; never a gun that the player has chosen to own. Empty if the bag holds
// fewer.
std::vector<std::string> InventoryPresenter::ChooseItemsToSalvage(int weaponCount, int clothCount) const {
    std::vector<std::string> ids;
    // Inserting at the front reverses the bag order. With plain pistols A, B, C in the bag and a
    // weaponCount of 2, the result is C, B.
    for (const WeaponSlotState& slot : _state.InventoryWeapons)
        if (slot.Specification.IsSameAs(TutorialWeapon())) ids.insert(ids.begin(), slot.StateId);
    // Both counts must be met. With two pistols wanted and one found, nothing is chosen, not even
    // the clothes, and the caller ends the lesson.
    if (std::ssize(ids) < weaponCount || std::ssize(_state.InventoryClothes) < clothCount) return {};
    ids.resize(weaponCount);
    for (int i = 0; i < clothCount; ++i) ids.push_back(_state.InventoryClothes[i].StateId);
    return ids;
}

Routine InventoryPresenter::SalvageSimpleWeaponTutorialRoutine(int weaponCount, int clothCount) {
    Undo tutorial = co_await BeginTutorial(true);
    // Tested after the wait for the turn, so a second request that queued behind the first sees
    // that the lesson has been given.
    if (_isSalvagingTaught) co_return; // the bag and the quest can both ask for this lesson
    _infoPresenter->CloseInstantly();
    std::vector<std::string> ids = ChooseItemsToSalvage(weaponCount, clothCount);
    if (ids.empty()) co_return;
    auto isMarked = [this](const std::string& id) { return _salvageHandler->IsSelected(id); };
    // The guide points at cells, so each chosen item needs one. The rebuild is done only if an id
    // has no slot in the grid.
    if (!std::ranges::all_of(ids, [this](const auto& id) { return InventoryUtils::FindSlotWithStateId(Grid().BagSlots(), id) != nullptr; }))
        RefreshInventory(); // a gift has arrived since the window opened

    UIButton& back = _view->SalvageView().CloseButton();
    // Salvage mode has its own close button, which BeginTutorial does not lock.
    back.SetInteractable(false);
    Undo wayOut([back = Ref(back)] {
        if (back) back->SetInteractable(true);
    });
    co_await _view->PressSalvageButtonModeRoutine();
    // The lambda refers to id in the routine's own list, which stays alive across the waits. Each
    // step gets a test of the mark as its condition.
    for (const std::string& id : ids) co_await _view->SelectItem(id, [&] { return isMarked(id); });
    // The step's condition is that none of the chosen items is marked any longer.
    co_await _view->SelectSalvageButtonRoutine([&] { return std::ranges::none_of(ids, isMarked); });
    // Released before the last step, because that step asks the player to press this very button.
    wayOut.Now();
    // Set before the final press, so the lesson counts as given even if the routine is stopped
    // while waiting for it.
    _isSalvagingTaught = true;
    co_await _view->PressSalvageCloseButtonRoutine();
}

} // namespace Vantor
