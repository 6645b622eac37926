/*
 * Passes values between the spawn window's controls and the code that spawns. SetInitData offers
 * the data to each page, and the page that knows its type fills its widgets, is shown and becomes
 * current. GetSpawnValues then reads the choice back from that page. On the weapon page a newly
 * picked type or rarity also calls back to whoever filled it, who may fill it anew.
 */
#include "devtools/test_scene/UIDebugSpawnWindow.h"

namespace Vantor {

void UIDebugSpawnPageDefault::InitHead(std::string_view title, int level, int minLevel, int maxLevel) {
    _title->SetText(title);
    _levelWidget->Init("Level", level, true, float(minLevel), float(maxLevel));
}

bool UIDebugBanditPage::TryInit(const std::any& initData, std::function<void()>) {
    // The pointer form of any_cast gives null for another type and does not throw, so a page can
    // decline data meant for another.
    const auto* data = std::any_cast<InitSpawnData>(&initData);
    if (!data) return false;
    InitHead(data->Title, data->Level, 1, data->MaxLevel);
    _enemyTypeGrid->Init(data->EnemyTypes, 1, 1, true);
    _enemyModifiers->Init(data->EnemyModifiers, 0, data->MaxModifiers, false);
    return true;
}

DebugSpawnValues UIDebugBanditPage::GetSelectedValues() const {
    return DebugEnemySpawnData{_enemyTypeGrid->GetFirstSelectedIndex(), Level(), _enemyModifiers->GetSelectedItemIndexes()};
}

bool UIDebugSpawnAreaPage::TryInit(const std::any& initData, std::function<void()>) {
    const auto* data = std::any_cast<InitSpawnData>(&initData);
    if (!data) return false;
    InitHead(data->Title, data->Level, 1, data->MaxLevel);
    _enemyLayers->Init(data->SpawnLayers, 1, 1, true);
    return true;
}

DebugSpawnValues UIDebugSpawnAreaPage::GetSelectedValues() const {
    return DebugBattleAreaSpawnData{_enemyLayers->GetFirstSelectedIndex(), Level()};
}

void UIDebugWeaponPage::OnPrepared() {
    // Only types and rarities report changes; a new level or upgrade is read when the values are
    // next asked for.
    for (const auto& grid : {_weaponTypes, _rarityTypes}) grid->Updated.Subscribe(*this, &UIDebugWeaponPage::OnWeaponUpdated);
}

void UIDebugWeaponPage::OnWeaponUpdated() const {
    if (std::function<void()> onUpdate = _onUpdate) onUpdate(); // a copy, because the call replaces the member
}

bool UIDebugWeaponPage::TryInit(const std::any& initData, std::function<void()> onUpdate) {
    const auto* data = std::any_cast<InitSpawnData>(&initData);
    if (!data) return false;
    _onUpdate = std::move(onUpdate);
    InitHead(data->Title, data->SelectedLevel, data->MinLevel, data->MaxLevel);
    _upgradeWidget->Init("Upgrade", data->SelectedUpgrade, true, float(data->MinUpgrade), float(data->MaxUpgrade));
    _weaponTypes->Init(data->WeaponTypes, 1, 1, true);
    // Init has already selected the first type, so a negative index leaves that one selected.
    if (data->SelectedWeaponType >= 0) _weaponTypes->TrySelect({data->SelectedWeaponType});
    _rarityTypes->Init(data->RarityTypes, 1, 1, true, data->AvailableRarityIndexes);
    _rarityTypes->TrySelect({data->SelectedRarity});

    // With no icon, the images stay active but are drawn fully transparent.
    constexpr Color Unseen{1, 1, 1, 0};
    _weaponIcon->SetSprite(data->WeaponIcon);
    _weaponIcon->SetColor(data->WeaponIcon ? Unseen.WithAlpha(1) : Unseen);
    for (const auto& image : {_weaponBorder, _weaponGradient}) image->SetColor(data->WeaponIcon ? data->BackGroundColor : Unseen);
    _weaponName->SetText(data->WeaponName);
    return true;
}

DebugSpawnValues UIDebugWeaponPage::GetSelectedValues() const {
    return DebugWeaponSpawnData{
        _weaponTypes->GetFirstSelectedIndex(), Level(), std::max(int(_upgradeWidget->Data()), 0), _rarityTypes->GetFirstSelectedIndex()};
}

void UIDebugSpawnWindow::OnCreated() {
    _spawnButton->Clicked.Subscribe(*this, [this] { OnSpawn.Raise(); });
    _closeButton->Clicked.Subscribe(*this, [this] {
        OnClose.Raise();
        Hide();
    });
    Hide();
}

void UIDebugSpawnWindow::SetInitData(const std::any& initData, const std::function<void()>& onUpdate) {
    for (const auto& page : _spawnEnemyPage) {
        // onUpdate is copied for each page, so a page that moves it away leaves it intact for the
        // rest. If no page accepts, all are hidden and the former current page is kept.
        bool accepts = page->TryInit(initData, onUpdate);
        page->SetActive(accepts);
        if (accepts) _currentSpawnPage = page;
    }
}

DebugSpawnValues UIDebugSpawnWindow::GetSpawnValues() const {
    if (!_currentSpawnPage) throw InvalidOperation("The spawn window has no page yet");
    return _currentSpawnPage->GetSelectedValues();
}

} // namespace Vantor
