#pragma once

#include "core/utility/TransformExtensions.h"
#include "platform/data/Type.h"
#include "units/character/Character.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct AnimationClip;
}

namespace Vantor {

struct BanditConfig;

// Where one bandit of a layout stands. The bandit patrols the walk points that share this object's parent.
class BanditSpawnPoint final : public Component {
public:
    const Character& Prefab() const { return *_prefab; }

    const Vantor::BanditConfig& BanditConfig() const { return *_banditConfig; }

    bool HasHitRewards() const { return _hasHitRewards; }

    bool IsBoss() const { return _isBoss; }

    const std::string& BossTitle() const { return _bossTitle; }

    std::span<const AnimationClip* const> IdleAnimations() const { return _idleAnimations; }

    Vector3 Position() const { return GetObject().Position(); }

    Quaternion Rotation() const { return GetObject().Rotation(); }

    static void Describe(Describer<BanditSpawnPoint>& type) {
        using Point = BanditSpawnPoint;
        type.Fields<&Point::_prefab, &Point::_banditConfig, &Point::_hasHitRewards, &Point::_isBoss, &Point::_bossTitle,
            &Point::_idleAnimations>();
    }

private:
    const Character* _prefab = nullptr;
    const Vantor::BanditConfig* _banditConfig = nullptr;
    bool _hasHitRewards = true;
    bool _isBoss = false;
    std::string _bossTitle;
    std::vector<const AnimationClip*> _idleAnimations; // one is drawn at each spawn
};

// The spawn points below this object. Their bandits turn aggressive together.
class BanditSpawnGroup final : public Component {
public:
    Vector3 Center() const { return GetObject().Position(); }

    std::vector<BanditSpawnPoint*> Points() const { return AllBelow<BanditSpawnPoint>(*this); }

    bool HasId(std::string_view id) const { return !_id.empty() && _id == id; }

    const std::string& Id() const { return _id; } // empty: it has none

    static void Describe(Describer<BanditSpawnGroup>& type) { type.Fields<&BanditSpawnGroup::_id>(); }

private:
    std::string _id;
};

} // namespace Vantor
