#pragma once

#include "cameras/buildings/Building.h"
#include "units/character/Humanoids.h"

#include <vector>

namespace Vantor {

struct HeistPoliceConfig {
    float Speed = 4.3f; // m/s
    float AttackRange = 1.6f; // m; the fists go up within twice this
    float AttackDelay = 0.2f; // seconds from the swing to the blow
    float RotateSpeed = 20; // share of the remaining turn per second
    float ReactionDelay = 0.05f; // seconds between two steps of the chase
};

// Sends a policeman after the player when a heist's alarm goes off. HeistService drives it.
class HeistPoliceService {
public:
    HeistPoliceService(const HeistPoliceman& prefab, const HeistPoliceConfig& config) : _prefab(prefab), _config(config) {}

    HeistPoliceman& CreatePolicemanInBuilding(const Building& building); // outside its first door
    void AttackCharacter(HeistPoliceman& policeman, Character& target); // ignores policemen from elsewhere
    void DestroyAllPolicemen();

    // Whether the target is in range and within the angle (degrees, to both sides together). The chase itself goes by range alone.
    static bool CanAttack(const Pose& attacker, Vector3 target, float attackRange, float attackAngle);

    size_t Count() const { return _policemen.size(); }

private:
    const HeistPoliceman& _prefab;
    const HeistPoliceConfig& _config;
    std::vector<Ref<HeistPoliceman>> _policemen;
};

} // namespace Vantor
