/*
 * Holds a health record for each character and turns hits, heals and revivals into changes of it
 * and into events. A hit passes the HitIsComing listeners, then the health, then the unit's own
 * listeners such as the character and its bar, then the damage number and the service-wide events.
 * Death is recorded twice: Health.Dead stops further hits, while DeathContext answers IsDead.
 * Apart from IsExist and TryGetDeathContext, the queries about a unit's health, role or death need
 * a character that has been added.
 */
#include "units/model/CharacterUnitService.h"

#include "core/services/Services.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Humanoids.h"

#include <cmath>

namespace Vantor {

static bool SitsInCar(const Character& character) {
    auto* seats = Services::TryGet<CharacterTransportService>(); // show scenes have people, but no cars
    return seats && seats->HasTransport(character);
}

// Throws std::bad_cast if the view is not a Character. The const is removed because events and
// callers need a character they can change.
static Character& AsCharacter(const IUnitView& view) { return const_cast<Character&>(dynamic_cast<const Character&>(view)); }

// Creating and removing units

std::shared_ptr<CharacterUnit> CharacterUnitService::MakeUnit(Character& view, UnitRole role, float maxHealth) {
    auto unit = std::make_shared<CharacterUnit>(maxHealth, role);
    // The character subscribes before the bar, so it reacts first to a change of health.
    unit->HealthChanged.Subscribe(view, &Character::OnHealthChanged);
    unit->HealthChanged.Subscribe(
        view, [this](Character& unit, const HealthChangedContext& change) { _healthBars->OnChangeHealth(unit, change); });
    return unit;
}

void CharacterUnitService::CreatePlayerUnit(Character& player, float maxHealth, const AddUnitListeners& addListeners) {
    auto unit = MakeUnit(player, UnitRole::Player, maxHealth);
    unit->ShouldShowDamageToasts = false;
    unit->Died.Subscribe(player, [this](Character& unit) { _healthBars->HideBarOnDeath(unit, false); });
    unit->Revived.Subscribe(player, [this](Character& unit) { _healthBars->ShowBarOnRevive(unit); });
    if (addListeners) addListeners(*unit);
    // Added last, so the service cannot find this unit yet while addListeners runs.
    _characterUnits.Add(player, unit);
}

void CharacterUnitService::CreateNpcCharacterUnit(Character& view, UnitRole role, float maxHealth, const AddUnitListeners& addListeners) {
    auto unit = MakeUnit(view, role, maxHealth);
    // Subscribed before the stun and the hiding of the bar, so the caller's Died listeners run
    // ahead of both. For the player they run after the bar's listener.
    if (addListeners) addListeners(*unit);
    unit->Died.Subscribe(view, &Character::Stun);
    unit->Died.Subscribe(view, [this](Character& unit) { _healthBars->HideBarOnDeath(unit, true); });
    _characterUnits.Add(view, unit);
}

void CharacterUnitService::RemoveUnit(const Character& character) { _characterUnits.Remove(character); }

// Queries

bool CharacterUnitService::IsExist(const IUnitView* view) const { return view && _characterUnits.Contains(*view); }

bool CharacterUnitService::IsDead(const IUnitView& view) const { return UnitOf(view).DeathContext.has_value(); }

Vector3 CharacterUnitService::GetPosition(const IUnitView& view) const { return AsCharacter(view).Position(); }

Vector3 CharacterUnitService::GetHitPosition(const IUnitView& view) const {
    const Character& character = AsCharacter(view);
    // Starts from the object's own position; leg height is added only for a character that is not
    // seated.
    Vector3 feet = character.GetObject().Position();
    return SitsInCar(character) ? feet : feet + WorldUp * character.LegHeight;
}

float CharacterUnitService::GetHealth(const IUnitView& view) const { return UnitOf(view).Health.Current; }

float CharacterUnitService::GetMaxHealth(const IUnitView& view) const { return UnitOf(view).Health.Max; }

float CharacterUnitService::GetHealthPercentage(const Character& character) const { return UnitOf(character).Health.Percentage(); }

UnitRole CharacterUnitService::GetUnitRole(const Character& character) const { return UnitOf(character).Role; }

const DeathContext* CharacterUnitService::TryGetDeathContext(const Character& character) const {
    const auto* unit = _characterUnits.Find(character);
    // The pointer leads into the unit, so it must not be kept past SetAlive or the removal of the
    // unit.
    return unit && (*unit)->DeathContext ? &*(*unit)->DeathContext : nullptr;
}

void CharacterUnitService::GetAllCharactersInRangeByRole(
    Vector3 position, float radius, UnitRole role, std::vector<Character*>& buffer) const {
    // Filters the full list in place. A character exactly at the radius stays in: at distance 10
    // with radius 10 it is kept here, but left out by GetAllCharactersInRange.
    GetAllCharacters(buffer);
    std::erase_if(buffer,
        [&](const Character* character) { return GetUnitRole(*character) != role || Distance(character->Position(), position) > radius; });
}

void CharacterUnitService::GetAllCharactersInRange(Vector3 position, float radius, std::vector<Character*>& buffer) const {
    buffer.clear();
    for (const auto& [character, unit] : _characterUnits)
        if (character && Distance(character->Position(), position) < radius) buffer.push_back(character.Get());
}

void CharacterUnitService::GetAllCharacters(std::vector<Character*>& buffer) const {
    buffer.clear();
    for (const auto& [character, unit] : _characterUnits)
        if (character) buffer.push_back(character.Get());
}

// Damage, healing and revival

void CharacterUnitService::TakeDamage(const DamageContext& received) {
    // A copy, so that listeners can change the hit without touching the caller's.
    DamageContext hit = received;
    // Raised before any check, so listeners also hear of hits on seated or dead characters. The
    // receiver is read afterwards and may have been changed by a listener.
    HitIsComing.Raise(hit);
    Character& character = AsCharacter(*hit.Receiver);
    if (SitsInCar(character)) return;
    std::shared_ptr<CharacterUnit> unit = _characterUnits.Get(character); // a listener may remove the unit
    Health& health = unit->Health;
    // Keeps a dead unit from raising its damage and death events again.
    if (health.Dead) return;
    health.ReceiveHit(hit.Damage);
    // On the killing hit, listeners here and at the service's HealthChanged still get false from
    // IsDead, because DeathContext is set further down.
    unit->HealthChanged.Raise({hit, health.Percentage()});
    // An infinite or NaN damage has no int value, so it counts as 0 and shows no number. The
    // amount comes from the hit, not from the health lost.
    int told = std::isfinite(hit.Damage) ? ToInt(hit.Damage) : 0;
    if (unit->ShouldShowDamageToasts && told >= 1 && hit.Type != DamageType::Indirect)
        _toasts->ShowDamage(character.Position(), told, hit.IsCritical);
    HealthChanged.Raise(character, health.Current);
    if (!health.Dead) return;
    // Stored before both Died events, so their listeners can already use IsDead and
    // TryGetDeathContext.
    unit->DeathContext.emplace(hit);
    Died.Raise(character);
    unit->Died.Raise(*unit->DeathContext);
}

void CharacterUnitService::Heal(const HealContext& heal) {
    Character& character = AsCharacter(*heal.Receiver);
    std::shared_ptr<CharacterUnit> unit = _characterUnits.Get(character);
    unit->Health.ReceiveHeal(heal.Value);
    unit->HealthChanged.Raise({heal, unit->Health.Percentage()});
    HealthChanged.Raise(character, unit->Health.Current);
}

void CharacterUnitService::Push(IUnitView& view, Vector3 push) {
    // Views of other kinds give null here and are left alone without an error.
    auto* bandit = dynamic_cast<Bandit*>(&view);
    if (!bandit) return;
    Body& body = *bandit->PhysicsBody();
    // The push is an impulse: 100 on a mass of 50 adds 2 to the velocity.
    if (!body.IsKinematic()) body.SetVelocity(body.Velocity() + push / body.Mass()); // else it is in the middle of a move of its own
}

void CharacterUnitService::ChangeHealth(Character& character, float newAmount) {
    Health& health = UnitOf(character).Health;
    // Health takes differences, not targets: going from 80 to 50 is a hit of 30, and from 50 to 80
    // a heal of 30. An equal amount becomes a hit of 0.
    if (newAmount > health.Current)
        health.ReceiveHeal(newAmount - health.Current);
    else
        health.ReceiveHit(health.Current - newAmount);
    HealthChanged.Raise(character, health.Current);
}

void CharacterUnitService::SetMaxHealth(Character& character, float maxHealth) { UnitOf(character).Health.SetMaxHealth(maxHealth); }

void CharacterUnitService::SetDamageReducement(Character& character, float part) { UnitOf(character).Health.SetDamageReducement(part); }

void CharacterUnitService::Revive(Character& character) {
    // Holds a share of the unit, since a Revived listener may remove it.
    std::shared_ptr<CharacterUnit> unit = _characterUnits.Get(character);
    unit->Health.Revive();
    unit->Revived.Raise({unit->Health.Percentage()});
}

// Clears the record of the death and leaves the health as it is; Revive is the call that restores
// health.
void CharacterUnitService::SetAlive(Character& character) { UnitOf(character).DeathContext.reset(); }

} // namespace Vantor
