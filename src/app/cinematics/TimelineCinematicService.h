#pragma once

#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

class TimelineCinematicSequence;

// Collects the level's cinematic sequences and plays them by id, for level intros, quest steps and missions.
class TimelineCinematicService final : public Owner, public IService, public ISceneReceiver, public IPlayerCreated {
public:
    bool IsDebugSkip = false; // makes every cinematic end at once

    void AddScene(Scene scene) override;

    // Throws InvalidOperation for an unknown id. The main camera, the listener and the streaming are restored however the routine ends.
    Routine PlayCinematic(std::string sequenceId, bool activateBlackScreenBeforeComplete, bool preloadAllLevels);

    bool IsPlayingCinematic() const { return _playing > 0; }

    // For a cinematic in the middle of play. While the result is held, the HUD is hidden and the player can neither move nor be hurt.
    static Undo HoldPlay();
    static bool CanHoldPlay(); // not while the player is dead, or looks at a window or the map

    void OnPlayerCreated(Player& player) override; // a player created during a film gets no ears
    Object& FindTimelineObject(std::string_view cinematicId) const;
    void ResetCinematic(std::string_view cinematicId); // not used in this city

    static void Describe(Describer<TimelineCinematicService>& type) { type.View<&TimelineCinematicService::IsPlayingCinematic>(); }

private:
    TimelineCinematicSequence& GetSequence(std::string_view id) const;

    std::vector<Ref<TimelineCinematicSequence>> _sequences;
    int _playing = 0;
};

} // namespace Vantor
