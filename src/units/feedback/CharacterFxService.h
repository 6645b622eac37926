#pragma once

#include "core/pools/SceneObjectPool.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

#include <vector>

namespace Vantor {

class Character;

// Plays timed effects on characters: fire, poison, stars around the head.
class CharacterFxService final : public Owner, public IService, public ILateUpdate {
public:
    // An effect that is already playing is not restarted; PlayLooped extends it. Without clearOnStop its last particles fade out.
    void PlayOneShot(Character& character, const Object& effect, float seconds, bool clearOnStop);
    void PlayLooped(Character& character, const Object& effect, float seconds, bool clearOnStop);
    void StopAll(const Character& character);

    void OnLateUpdate() override;

private:
    struct PlayingFx {
        Ref<Object> Instance; // a child of the character
        const Object* Prefab;
        Ref<Character> Host;
        double StopTime; // game time
        bool ClearOnStop;
    };

    PlayingFx* Find(const Character& character, const Object& effect);
    void Play(Character& character, const Object& effect, float seconds, bool clearOnStop);
    template <class F> void StopWhere(F isOver);

    Uses<SceneObjectPoolStorage> _pool;
    std::vector<PlayingFx> _playingFx;
};

} // namespace Vantor
