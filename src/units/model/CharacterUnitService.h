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

// Keeps the health of one kind of unit. `UnitService` forwards each call to the service that holds the view.
struct IUnitService {
    virtual ~IUnitService() = default;
    virtual bool IsExist(const IUnitView* view) const = 0; // false for null and for other kinds of unit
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

// A character's health, and its listeners in the order of subscription.
struct CharacterUnit {
    CharacterUnit(float maxHealth, UnitRole role) : Health(maxHealth), Role(role) {}

    Vantor::Health Health;
    UnitRole Role;
    Event<const HealthChangedContext&> HealthChanged;
    Event<const DeathContext&> Died;
    Event<const ReviveContext&> Revived;
    bool ShouldShowDamageToasts = true;
    std::optional<Vantor::DeathContext> DeathContext; // set from the killing hit until `SetAlive`; IsDead tests this
};

using AddUnitListeners = Function<void(CharacterUnit& unit)>; // lets the caller subscribe its own listeners

// Keeps the health of all characters, and raises their damage and death events. Characters seated in a car take no damage.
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
    void Push(IUnitView& view, Vector3 push) override; // affects only bandits

    float GetHealthPercentage(const Character& character) const;
    UnitRole GetUnitRole(const Character& character) const;
    void ChangeHealth(Character& character, float newAmount); // raises only this service's `HealthChanged`
    void SetMaxHealth(Character& character, float maxHealth);
    void SetDamageReducement(Character& character, float part);
    const DeathContext* TryGetDeathContext(const Character& character) const;
    void Revive(Character& character); // restores full health; IsDead stays true until `SetAlive`
    void SetAlive(Character& character);

    // These include dead characters, and clear the buffer first.
    void GetAllCharactersInRangeByRole(Vector3 position, float radius, UnitRole role, std::vector<Character*>& buffer) const;
    void GetAllCharactersInRange(Vector3 position, float radius, std::vector<Character*>& buffer) const;
    void GetAllCharacters(std::vector<Character*>& buffer) const;

    Event<DamageContext&> HitIsComing; // listeners may change the hit, in the order of subscription
    Event<Character&> Died;
    Event<Character&, float> HealthChanged; // with the current health

private:
    std::shared_ptr<CharacterUnit> MakeUnit(Character& view, UnitRole role, float maxHealth); // subscribes the character and its bar

    CharacterUnit& UnitOf(const IUnitView& view) const { return *_characterUnits.Get(view); }

    Uses<HealthBarService> _healthBars; // a unit's bar is created before the unit
    Uses<HealthChangeToastService> _toasts;
    OrderedMap<Ref<Character>, std::shared_ptr<CharacterUnit>> _characterUnits; // shared, so that a unit survives its removal by a listener
};

} // namespace Vantor
