#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// Reuses the characters of citizens, drivers and bandits. The owner stops a character's behaviour before giving it back.
class CharacterPool final : public Owner, public IService {
public:
    explicit CharacterPool(Object& pooledObjectsParent) : _pooledObjectsParent(pooledObjectsParent) {}

    Character& Pop(const Character& prefab, Vector3 position, Quaternion rotation);
    void Push(Character& character); // ignores characters from elsewhere; raises CarExited for those in a car

private:
    OrderedMap<const Character*, std::vector<Ref<Character>>> _poolsByPrefab;
    OrderedMap<Ref<Character>, const Character*> _aliveCharacterPrefabs;
    Ref<Object> _pooledObjectsParent;
};

} // namespace Vantor
