#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

class ParkourVisualTag;
class SceneObjectById;

// Switches the props that quests name by id, and the marks on what can be climbed. All are inactive until a quest activates them.
class SceneObjectActivateByIdService final : public Owner, public IService, public ISceneReceiver, public IAwake {
public:
    void OnAwake() override;
    void AddScene(Scene scene) override;

    void SetObjectsActive(const std::string& id, bool active); // also applies to level parts that load later
    void SetParkourObjectActive(bool active);

private:
    OrderedMap<std::string, std::vector<Ref<SceneObjectById>>> _sceneObjectByIds;
    OrderedSet<std::string> _activeSceneObjectIds;
    std::vector<Ref<ParkourVisualTag>> _parkourObjects;
    bool _areParkourObjectsActive = false;
};

} // namespace Vantor
