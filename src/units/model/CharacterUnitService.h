#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/bars/HealthBarService.h"
#include "units/character/Character.h"
#include "units/feedback/HealthChangeToastService.h"
#include "units/model/Unit.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Vantor {

// What a kind of unit answers for its own. `UnitService` asks the one that holds the view.
struct IUnitService {
    virtual ~IUnitService() = default;
    virtual bool IsExist(const IUnitView* view) const = 0; // of another kind, or none: false
    virtual bool IsDead(const IUnitView& view) const = 0;
    virtual Vector3 GetPosition(const IUnitView& view) const = 0;
    virtual Vector3 GetHitPosition(const IUnitView& view) const = 0; // where shots aim
    virtual float GetHealth(const IUnitView& view) const = 0;
    virtual float GetMaxHealth(const IUnitView& view) const = 0;
    virtual void TakeDamage(const DamageContext& hit) = 0;
    virtual void Heal(const HealContext& heal) = 0;
    virtual void Push(IUnitView& view, Vector3 push) = 0;

    bool IsAlive(const IUnitView* view) const { return IsExist(view) && !IsDead(*view); }
};

// A character's health, and who hears of it, in the order of subscription.
struct CharacterUnit {
    CharacterUnit(float maxHealth, UnitRole role) : Health(maxHealth), Role(role) {}

    Vantor::Health Health;
    UnitRole Role;
    Event<const HealthChangedContext&> HealthChanged;
    Event<const DeathContext&> Died;
    Event<const ReviveContext&> Revived;
    bool ShouldShowDamageToasts = true;
    std::optional<Vantor::DeathContext> DeathContext; // from the killing hit on, until `SetAlive`: what "dead" means to others
};

using AddUnitListeners = std::function<void(CharacterUnit& unit)>; // subscribes those that a caller brings

// The health of all characters. A hit spares whoever sits in a car, and is told to everybody who should know.
class CharacterUnitService final : public Owner, public IService, public IUnitService {
public:
    void CreatePlayerUnit(Character& player, float maxHealth, const AddUnitListeners& addListeners);
    void CreateNpcCharacterUnit(Character& view, UnitRole role, float maxHealth, const AddUnitListeners& addListeners);
    void RemoveUnit(const Character& character);

    bool IsExist(const IUnitView* view) const override;
    bool IsDead(const IUnitView& view) const override;
    Vector3 GetPosition(const IUnitView& view) const override;
    Vector3 GetHitPosition(const IUnitView& view) const override;
    float GetHealth(const IUnitView& view) const override;
    float GetMaxHealth(const IUnitView& view) const override;
    void TakeDamage(const DamageContext& hit) override;
    void Heal(const HealContext& heal) override;
    void Push(IUnitView& view, Vector3 push) override; // bandits alone

    float GetHealthPercentage(const Character& character) const;
    UnitRole GetUnitRole(const Character& character) const;
    void ChangeHealth(Character& character, float newAmount); // tells nobody but `HealthChanged`
    void SetMaxHealth(Character& character, float maxHealth);
    void SetDamageReducement(Character& character, float part);
    const DeathContext* TryGetDeathContext(const Character& character) const;
    void Revive(Character& character); // full of health, and still dead to others until `SetAlive`
    void SetAlive(Character& character);

    // Dead ones too. The buffer is cleared first.
    void GetAllCharactersInRangeByRole(Vector3 position, float radius, UnitRole role, std::vector<Character*>& buffer) const;
    void GetAllCharactersInRange(Vector3 position, float radius, std::vector<Character*>& buffer) const;
    void GetAllCharacters(std::vector<Character*>& buffer) const;

    Event<DamageContext&> HitIsComing; // whoever listens may change it; each sees what those before him made of it
    Event<Character&> Died;
    Event<Character&, float> HealthChanged; // with the current health

private:
    std::shared_ptr<CharacterUnit> MakeUnit(Character& view, UnitRole role, float maxHealth); // which he and his bar follow

    CharacterUnit& UnitOf(const IUnitView& view) const { return *_characterUnits.Get(view); }

    Uses<HealthBarService> _healthBars; // whoever has a bar gets it before
    Uses<HealthChangeToastService> _toasts;
    OrderedMap<Ref<Character>, std::shared_ptr<CharacterUnit>> _characterUnits; // held through a call that may remove them
};

} // namespace Vantor
