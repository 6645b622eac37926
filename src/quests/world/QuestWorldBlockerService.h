#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/overheads/OverheadTextBubble.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneReceivers.h"

#include <optional>

namespace Vantor {

class QuestWorldBlocker;

struct WorldBlockerAssets {
    const Object* SpeakCharacter = nullptr; // with an OverheadPosition for its bubble
};

// Opens the barriers that quests have unlocked, and places the one speaking character that quests put in the player's way.
class QuestWorldBlockerService final : public Owner, public IService, public ISceneReceiver, public ISceneContent, public IStart {
public:
    void OnStart() override;
    void AddScene(Scene scene) override;
    void SetSceneActive(Scene scene, bool isActive) override;

    void HideBlockerInstantly(); // opens every unlocked barrier
    void AnimateUnblockBlocker(const std::string& blockerId); // a barrier that is not loaded yet opens when its part loads

    void ShowCharacter(Vector3 position, Vector3 eulerRotation, std::string_view text);
    void HideCharacter();

private:
    OrderedMap<std::string, Ref<QuestWorldBlocker>> _worldBlockers;
    OrderedSet<std::string> _unlockedBlockers;
    std::optional<OverheadTextBubble> _overheadTextBubble; // made on first use, with its character
};

} // namespace Vantor
