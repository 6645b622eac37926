#pragma once

#include "platform/data/Type.h"
#include "platform/physics/Body.h"
#include "units/feedback/CharacterHealthChangeFeedback.h"
#include "units/model/Unit.h"

#include <optional>
#include <vector>

namespace Vantor::Platform {
class NavAgent;
class NavObstacle;
} // namespace Vantor::Platform

namespace Vantor {

class Character;
class CharacterAnimator;
class CharacterSkin;

// A piece of a character, such as its skin, animator or outline. Parts are components at or below the character's object.
class CharacterPart : public Component {
public:
    virtual void Init(Character& host) { _host = host; }

    virtual void Enable() {}

    virtual void Disable() {}

    Character& Host() const { return *_host; }

private:
    Ref<Character> _host;
};

// Every humanoid: the player, bandits, citizens, passengers, the police.
class Character : public IUnitView {
public:
    virtual void Init(); // call it at every spawn, also for pooled characters

    Vector3 Position() const; // of the root bone, so it follows a ragdoll
    Object& HitRoot() const; // what shots and lines aim at
    Object& RootSceneObject() const; // the object that currently carries the whole character

    Platform::NavAgent* Agent() const { return _agent.Get(); }

    Platform::NavObstacle* NavObstacle() const { return _navObstacle.Get(); }

    Body* PhysicsBody() const { return _physicsBody.Get(); }

    Collider& GameplayCollider() const { return *_gameplayCollider; }

    Object& HealthBarParent() const { return *_healthBarParent; }

    CharacterAnimator& Animator() const { return *_characterAnimator; }

    CharacterSkin& Skin() const { return *_characterSkin; }

    void SetCharacterSkin(CharacterSkin& skin);
    float LegHeight = 0; // m: the height of the spine above the ground

    template <class T> T* Get() const { // the first part of that type, or null
        for (const Ref<CharacterPart>& part : _parts)
            if (T* found = dynamic_cast<T*>(part.Get())) return found;
        return nullptr;
    }

    virtual bool CanPushOutOfCars() const { return false; }

    std::optional<Hit> TryRayCastCharacterCollider(Vector3 rayStart, Vector3 rayDirection, float maxDistance) const;

    void SetColliderEnabled(bool isEnabled);
    void SetCollisionsIgnored(Collider& other, bool isIgnored);
    void DependOn(Object& root); // attaches it to a parent, with physics and collider off
    void Independ();
    void Stun();
    void Unstun();
    void OnHealthChanged(const HealthChangedContext& change);

    Event<Collider&> OnTriggerEntered, OnTriggerExited;

    void OnPrepared() override;

    static void Describe(Describer<Character>& type) { type.Fields<&Character::_gameplayCollider, &Character::_healthBarParent>(); }

private:
    Ref<Collider> _gameplayCollider;
    Ref<Object> _healthBarParent;

    std::vector<Ref<CharacterPart>> _parts;
    std::vector<Ref<CharacterHealthChangeFeedback>> _healthChangeFeedbacks;
    Ref<Platform::NavAgent> _agent;
    Ref<Platform::NavObstacle> _navObstacle;
    Ref<Body> _physicsBody;
    Ref<CharacterSkin> _characterSkin;
    Ref<CharacterAnimator> _characterAnimator;
    bool _prevAgentEnabled = false;
};

bool HasObstacleOrCar(const Character& owner, const Character& other); // tests the line between the two

} // namespace Vantor
