#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/view/ParticleEffect.h"
#include "world/buildings/AreaChecker.h"

namespace Vantor {

// A cash box or graffiti wall, which the player robs or sprays by standing next to it. StreetRobberyService creates and switches it.
class RobberyItem : public Component {
public:
    Object& VisualObject() const { return *_visualObject; }

    Object& RewardDropPoint() const { return *_rewardDropPoint; }

    bool IsInside(Vector3 position) const { return _areaChecker->Contains(position); }

    bool IsRobbable() const { return _isRobbable; }

    virtual void SetRobbable(bool isRobbable); // false shows the robbed look

    virtual void SetProgress(float) {}

    void SetAsQuest() { SwitchZone(true); }

    void SetAsNormal() { SwitchZone(false); }

    static void Describe(Describer<RobberyItem>& type) {
        using Item = RobberyItem;
        type.Fields<&Item::_areaChecker, &Item::_rewardDropPoint, &Item::_normalAreaZone, &Item::_questAreaZone, &Item::_visualObject,
            &Item::_visualObjectCracked>();
    }

protected:
    Ref<Object> _visualObject, _visualObjectCracked;

private:
    void SwitchZone(bool isQuest);

    Ref<AreaChecker> _areaChecker;
    Ref<Object> _rewardDropPoint;
    Ref<Object> _normalAreaZone, _questAreaZone; // markers on the ground
    bool _isRobbable = false, _isQuest = false;
};

// A cash box, which looks cracked after a robbery.
class StreetRobberyItem final : public RobberyItem {
public:
    void SetRobbable(bool isRobbable) override;

    static void Describe(Describer<StreetRobberyItem>& type) { type.Base<RobberyItem>().Fields<&StreetRobberyItem::_particles>(); }

private:
    Ref<ParticleEffect> _particles;
};

// A graffiti wall. Its "cracked" visual is the graffiti.
class SprayRobberyItem final : public RobberyItem {
public:
    void SetProgress(float percentage) override;

    static void Describe(Describer<SprayRobberyItem>& type) { type.Base<RobberyItem>(); }
};

struct RobberyObjectConfig {
    std::string Id;
    const Vantor::RobberyItem* RobberyItem = nullptr;
    std::optional<const Object*> InHandItem; // held while spraying
    std::array<int, 2> MoneyReward{5, 30}; // the minimum, and the exclusive maximum
    float BreakTime = 3, RespawnTime = 15; // seconds
    bool Spraying = false;
    bool ScrapDropping = false, GearDropping = false; // screws or gears in place of dollars
};

void Check(const RobberyObjectConfig& config, Problems& problems);

// Where StreetRobberyService places a cash box or a graffiti wall.
class RobberySpawnPoint final : public Component {
public:
    const RobberyObjectConfig& Config() const { return *_config; }

    const std::string& Id() const { return _id; } // may be empty

    bool ManualSpawn() const { return _manualSpawn; } // has an item only while a quest has switched it on

    Vector3 StandPosition() const { return GetObject().PointToWorld({0, 0, 1}); } // the point itself lies inside its wall

    static void Describe(Describer<RobberySpawnPoint>& type) {
        type.Fields<&RobberySpawnPoint::_config, &RobberySpawnPoint::_id, &RobberySpawnPoint::_manualSpawn>();
    }

private:
    const RobberyObjectConfig* _config = nullptr;
    std::string _id;
    bool _manualSpawn = false;
};

} // namespace Vantor
