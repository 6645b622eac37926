#pragma once

#include "core/persistence/ResourceType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "world/props/Pile.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

// A load that lies in the city and is picked up, not broken: a barrel of explosive.
class HeavyFarmView final : public Component {
public:
    Pile& Item() const { return *_item; }

    void Take();

    void SetOutlinesActive(bool enabled) { RefreshGlow(enabled, _questGlow); }

    void SetOutlinesYellow() { RefreshGlow(_glowing, true); }

    void SetOutlinesNormal() { RefreshGlow(_glowing, false); }

    static void Describe(Describer<HeavyFarmView>& type) {
        using View = HeavyFarmView;
        type.Fields<&View::_item, &View::_disableOnTake, &View::_outlineRenderers, &View::_collectableEffect,
            &View::_collectableQuestEffect, &View::_yellowOutlineMaterial, &View::_normalOutlineMaterial>();
    }

private:
    void RefreshGlow(bool glow, bool questGlow);

    Ref<Pile> _item;
    std::vector<Ref<Object>> _disableOnTake;
    std::vector<Ref<MeshRenderer>> _outlineRenderers;
    Ref<ParticleEffect> _collectableEffect, _collectableQuestEffect;
    std::shared_ptr<Material> _yellowOutlineMaterial, _normalOutlineMaterial;
    bool _questGlow = false, _glowing = false;
};

struct HeavyFarmItemConfig {
    std::string Id;
    const HeavyFarmView* View = nullptr;
};

// Where HeavyFarmService places a heavy item.
class HeavyFarmSpawnPoint final : public Component {
public:
    const HeavyFarmItemConfig& Config() const { return *_config; }

    const std::string& Id() const { return _id; }

    static void Describe(Describer<HeavyFarmSpawnPoint>& type) { type.Fields<&HeavyFarmSpawnPoint::_config, &HeavyFarmSpawnPoint::_id>(); }

private:
    const HeavyFarmItemConfig* _config = nullptr;
    std::string _id;
};

// Spawns the heavy items of the level. While a quest allows it, they glow, and the player's hauler takes them. They are not saved.
class HeavyFarmService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;

    void SetFarmable(bool farmable);

    static bool IsFarmable(ResourceType type) { return type == ResourceType::Explosive; } // not used in this city

    HeavyFarmView* GetNearest(Vector3 position) const; // null while taking is not allowed
    void Take(HeavyFarmView& takenView);
    void GetTargets(std::vector<Ref<Object>>& targets) const; // not used in this city
    void SetOutlinesYellow();
    void SetOutlinesNormal();

private:
    std::vector<Ref<HeavyFarmView>> _farmables; // those not taken yet
    bool _farmable = false;
};

} // namespace Vantor
