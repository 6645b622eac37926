#pragma once

#include "core/pools/SceneObjectPool.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

#include <vector>

namespace Vantor {

class Character;

// Effects that hang on somebody for a while: fire, poison, stars around his head.
class CharacterFxService final : public Owner, public IService, public ILateUpdate {
public:
    // What is still playing is neither begun anew nor prolonged; with `Looped` it is prolonged. Without clearing the last particles die
    // out.
    void PlayOneShot(Character& character, const Object& effect, float seconds, bool clearOnStop);
    void PlayLooped(Character& character, const Object& effect, float seconds, bool clearOnStop);
    void StopAll(const Character& character);

    void OnLateUpdate() override;

private:
    struct PlayingFx {
        Ref<Object> Instance; // goes with its character
        const Object* Prefab;
        Ref<Character> Host;
        double StopTime; // of the game's clock
        bool ClearOnStop;
    };

    PlayingFx* Find(const Character& character, const Object& effect);
    void Play(Character& character, const Object& effect, float seconds, bool clearOnStop);
    template <class F> void StopWhere(F isOver);

    Uses<SceneObjectPoolStorage> _pool;
    std::vector<PlayingFx> _playingFx;
};

} // namespace Vantor
