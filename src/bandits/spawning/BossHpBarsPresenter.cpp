/*
 * Shows a boss's health on the shared bar while its behaviour is aggroed, and hides part of the
 * HUD meanwhile. Update asks each behaviour for its state and passes it to SetActive, which acts
 * only on a change. Health events keep the last known health current even while the bar is hidden,
 * so BindBar can start from it.
 */
#include "bandits/spawning/BossHpBarsPresenter.h"

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "hud/overheads/UIBossHealthBar.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "ui/root/UISystem.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

static constexpr HudElementType HiddenHudElementTypes[] = {
    HudElementType::Quests, HudElementType::Minimap, HudElementType::PlayerProgressionPanel};

BossHealthBarPresenter::BossHealthBarPresenter(Character& bossCharacter, std::string_view title)
    : _bossCharacter(bossCharacter), _title(title), _healthBar(UISystem::Get<UIBossHealthBar>()) {
    auto& units = Services::Get<CharacterUnitService>();
    // Read before the first event arrives, so that OnDamage has a value to compare with and
    // BindBar has one to show.
    _lastHealth = units.GetHealth(bossCharacter);
    units.HealthChanged.Subscribe(*this, &BossHealthBarPresenter::OnDamage);
    units.Died.Subscribe(*this, &BossHealthBarPresenter::OnDied);
}

void BossHealthBarPresenter::BindBar() {
    // The bar takes a fraction of the maximum: 150 of 600 gives 0.25.
    _healthBar->SetHealth(_lastHealth / Services::Get<CharacterUnitService>().GetMaxHealth(*_bossCharacter));
    _healthBar->Init(_title);
    Services::Get<NpcModifiersService>().AddBossHealthBarModifier(*_healthBar, *_bossCharacter);
}

void BossHealthBarPresenter::SetActive(bool isActive) {
    // Update repeats the same value again and again, so the early return matters. Filling the
    // hidden list a second time would find its elements invisible, drop them, and they would never
    // be shown again.
    if (std::exchange(_isActive, isActive) == isActive) return;
    if (isActive)
        BindBar();
    else
        Services::Get<NpcModifiersService>().RemoveBossHealthBarModifier(*_healthBar);
    _healthBar->ChangeActivation(isActive);
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    if (isActive) {
        _hidden.assign(std::begin(HiddenHudElementTypes), std::end(HiddenHudElementTypes));
        std::erase_if(_hidden, [&](HudElementType type) { return !hud.IsVisible(type); }); // an island never shows them
    }
    // Only the elements hidden here are shown again later. If Quests was invisible beforehand, the
    // list holds the other two, and Quests stays as it was.
    for (HudElementType type : _hidden) hud.SetVisible(type, !isActive, true);
}

void BossHealthBarPresenter::Deinit() {
    auto& units = Services::Get<CharacterUnitService>();
    units.HealthChanged.Unsubscribe(*this);
    units.Died.Unsubscribe(*this);
}

void BossHealthBarPresenter::OnDamage(Character& character, float currentHealth) {
    if (&character != _bossCharacter.Get()) return;
    // The new health is stored in the same step that compares it with the old one, before the
    // check for activity. A change from 80 to 60 counts as hurt, one from 60 to 75 does not.
    bool isHurt = currentHealth < std::exchange(_lastHealth, currentHealth);
    if (!_isActive) return; // the bar may show another boss
    if (isHurt) _healthBar->Bounce();
    _healthBar->SetHealth(currentHealth / Services::Get<CharacterUnitService>().GetMaxHealth(character));
}

void BossHealthBarPresenter::OnDied(Character& character) {
    if (&character != _bossCharacter.Get()) return;
    Deinit();
    SetActive(false);
}

void BossHpBarsPresenter::AddBossPresenter(IBanditNpcBehaviour& behaviour, Character& bossCharacter, const BanditSpawnPoint& spawnPoint) {
    // A second call for the same behaviour keeps the first presenter, along with its character and
    // title.
    if (!_barPresenters.Contains(behaviour))
        _barPresenters[behaviour] = Make<BossHealthBarPresenter>(bossCharacter, spawnPoint.BossTitle());
}

void BossHpBarsPresenter::RemoveBossPresenter(const IBanditNpcBehaviour& behaviour) {
    Own<BossHealthBarPresenter> presenter = _barPresenters.Take(behaviour);
    if (!presenter) return;
    // Gives the HUD its elements back before the presenter goes, as the list of what was hidden
    // goes with it.
    presenter->SetActive(false);
    presenter->Deinit();
}

void BossHpBarsPresenter::Update() {
    for (const auto& [behaviour, presenter] : _barPresenters) presenter->SetActive(behaviour->IsAggroed());
}

} // namespace Vantor
