#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/buildings/DoorEntrance.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Opens and closes doors for quests. The states are restored in the next session, and applied to parts that load later.
class DoorEntranceService final : public Owner, public IService, public IStart, public ISceneReceiver {
public:
    void OnStart() override;
    void AddScene(Scene loadedScene) override;
    void SetOpenedImmediately(const std::string& id, bool isOpened);

private:
    OrderedMap<std::string, Ref<DoorEntrance>> _entrancesById;
    OrderedMap<std::string, bool> _cachedOpenedEntrances; // the states that quests have set
};

} // namespace Vantor
