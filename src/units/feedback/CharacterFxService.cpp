/*
 * Keeps a list of the effects playing on characters, at most one entry for each pair of character
 * and prefab. Instances come from a pool, and each late update gives back those whose time is
 * over.
 */
#include "units/feedback/CharacterFxService.h"

#include "platform/time/Clock.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/Character.h"

namespace Vantor {

CharacterFxService::PlayingFx* CharacterFxService::Find(const Character& character, const Object& effect) {
    auto found = std::ranges::find_if(
        _playingFx, [&](const PlayingFx& playing) { return playing.Host.Get() == &character && playing.Prefab == &effect; });
    return found == _playingFx.end() ? nullptr : &*found;
}

void CharacterFxService::PlayOneShot(Character& character, const Object& effect, float seconds, bool clearOnStop) {
    if (!Find(character, effect)) Play(character, effect, seconds, clearOnStop);
}

void CharacterFxService::PlayLooped(Character& character, const Object& effect, float seconds, bool clearOnStop) {
    if (PlayingFx* playing = Find(character, effect))
        playing->StopTime = std::max(playing->StopTime, Clock::Time() + seconds);
    else
        Play(character, effect, seconds, clearOnStop);
}

void CharacterFxService::Play(Character& character, const Object& effect, float seconds, bool clearOnStop) {
    Object& instance = _pool->Pop(effect, character.GetObject());
    _playingFx.push_back({instance, &effect, character, Clock::Time() + seconds, clearOnStop});
}

template <class F> void CharacterFxService::StopWhere(F isOver) {
    // The test also does the cleaning up: an entry that is over goes back to the pool before it is
    // erased.
    std::erase_if(_playingFx, [&](const PlayingFx& playing) {
        if (!isOver(playing)) return false;
        // The instance is already destroyed, so there is nothing to give back and only the entry
        // goes.
        if (!playing.Instance) return true;
        auto* effect = playing.Instance->FindDown<ParticleEffect>(Inactive::Skip);
        if (effect && playing.ClearOnStop) effect->Stop(true, true);
        _pool->PushParticleSystem(*playing.Instance);
        return true;
    });
}

void CharacterFxService::StopAll(const Character& character) {
    StopWhere([&](const PlayingFx& playing) { return playing.Host.Get() == &character; });
}

void CharacterFxService::OnLateUpdate() {
    // Drops entries with a lost instance at once, without waiting for their time.
    StopWhere([](const PlayingFx& playing) { return !playing.Instance || Clock::Time() >= playing.StopTime; });
}

} // namespace Vantor
