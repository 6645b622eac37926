#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/overheads/OverheadTextBubble.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneReceivers.h"

#include <string>

namespace Vantor {

class Character;
class CharacterAnimator;
class NpcPresenter;
class QuestNpcSpawnPoint;

// The story's characters and their speech bubbles. Requests for a spawn point whose level part has not loaded yet are applied when it
// loads.
class QuestNpcService final : public Owner, public IService, public ISceneReceiver, public ISceneContent, public IStart {
public:
    QuestNpcService();
    ~QuestNpcService() override;

    void OnStart() override;
    void AddScene(Scene scene) override;

    void SetSceneActive(Scene scene, bool) override { AddScene(scene); }

    void EnablePointById(const std::string& npcSpawnPointId);
    void DisablePointById(const std::string& npcSpawnPointId);
    void EnablePoint(QuestNpcSpawnPoint& point);
    void DisablePoint(QuestNpcSpawnPoint& point);

    // Shows a bubble over the character, or `yOffset` metres above the point while none stands there. It replaces the point's earlier text.
    void ShowTextOnSpawnPoint(const std::string& pointId, float yOffset, std::string_view text, bool isAutoHide);
    void HideTextOnSpawnPoint(const std::string& pointId);

    Vector3 GetPosition(std::string_view npcSpawnPointId) const; // works before its level part has loaded
    Object* TryGeTransform(std::string_view id) const;
    const Character* TryGetPrefab(std::string_view id) const;

    Character* TryGetCharacter(std::string_view id) const { return _activeCharacters.ValueOr(id).Get(); }

    // Flies the camera to the character and shows a name card for `duration` real seconds.
    Routine PresentNpc(std::string npcSpawnPointId, std::string name, std::string subTitle, float duration, bool needRemoveNpc);
    Routine PresentNpc(
        Ref<Object> target, Ref<CharacterAnimator> characterAnimator, std::string name, std::string subTitle, float duration);

    bool IsPresentationPlaying() const { return _isPresentationPlaying; }

private:
    struct OverheadData {
        std::string Text;
        float OffsetY = 0; // m
    };

    struct Bubble {
        OverheadTextBubble Text;
        Ref<Object> OwnAnchor; // null if the bubble follows the character
    };

    void Register(std::span<QuestNpcSpawnPoint* const> points);
    void RemoveBubble(const std::string& id);

    OrderedSet<std::string> _wantedPoints;
    OrderedMap<std::string, Ref<Character>> _activeCharacters;
    OrderedMap<std::string, Ref<QuestNpcSpawnPoint>> _npcSpawnPoints;
    OrderedMap<std::string, Bubble> _activeOverheadTextBubbles;
    OrderedMap<std::string, OverheadData> _activeOverheadText; // texts of finished quests, waiting for their point
    Own<NpcPresenter> _npcPresenter;
    bool _isPresentationPlaying = false;
};

} // namespace Vantor
