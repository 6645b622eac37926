#pragma once

#include "platform/base/Tables.h"
#include "story/HudElementType.h"
#include "units/character/Character.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

class BanditSpawnPoint;
class IBanditNpcBehaviour;
class UIBossHealthBar;

// Binds the screen's one boss bar to a boss. While the bar shows, the HUD's upper elements make room for it.
class BossHealthBarPresenter final : public Owner {
public:
    BossHealthBarPresenter(Character& bossCharacter, std::string_view title);

    void SetActive(bool isActive);
    void Deinit();

private:
    void BindBar();
    void OnDamage(Character& character, float currentHealth);
    void OnDied(Character& character);

    Ref<Character> _bossCharacter;
    std::string _title;
    Ref<UIBossHealthBar> _healthBar;
    std::vector<HudElementType> _hidden; // while the bar shows
    float _lastHealth = 0;
    bool _isActive = false;
};

// Shows each boss's bar while that boss is aggressive. BanditsNpcService drives it.
class BossHpBarsPresenter final : public Owner {
public:
    void AddBossPresenter(IBanditNpcBehaviour& behaviour, Character& bossCharacter, const BanditSpawnPoint& spawnPoint);
    void RemoveBossPresenter(const IBanditNpcBehaviour& behaviour); // one that has none is ignored
    void Update();

private:
    OrderedMap<Ref<IBanditNpcBehaviour>, Own<BossHealthBarPresenter>> _barPresenters;
};

} // namespace Vantor
