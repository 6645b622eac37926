#pragma once

#include "core/Core.h"
#include "platform/animation/Clip.h"
#include "platform/data/Type.h"
#include "units/character/Character.h"

namespace Vantor {

// A story character. It has no unit, so nothing can hurt it.
class QuestNpc final : public Character {
public:
    static void Describe(Describer<QuestNpc>& type) { type.Base<Character>(); }
};

// The place of a story character. Quests switch it on and off by its id.
class QuestNpcSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    const Character& CharacterPrefab() const { return *_characterPrefab; }

    const std::vector<const AnimationClip*>& IdleAnimationClips() const { return _idleAnimations; }

    static void Describe(Describer<QuestNpcSpawnPoint>& type) {
        type.Fields<&QuestNpcSpawnPoint::_id, &QuestNpcSpawnPoint::_characterPrefab, &QuestNpcSpawnPoint::_idleAnimations>();
    }

private:
    std::string _id;
    const Character* _characterPrefab = nullptr;
    std::vector<const AnimationClip*> _idleAnimations; // one is picked at random; empty: the usual idle
};

} // namespace Vantor
