#pragma once

#include "cameras/buildings/DoorEntrance.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Doors that quests open and close. What they did holds in the next session, too, and for parts that come later.
class DoorEntranceService final : public Owner, public IService, public IStart, public ISceneReceiver {
public:
    void OnStart() override;
    void AddScene(Scene loadedScene) override;
    void SetOpenedImmediately(const std::string& id, bool isOpened);

private:
    OrderedMap<std::string, Ref<DoorEntrance>> _entrancesById;
    OrderedMap<std::string, bool> _cachedOpenedEntrances; // as quests want them
};

} // namespace Vantor
