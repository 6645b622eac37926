#pragma once

#include "bandits/behaviour/moves/INpcAttackState.h"
#include "platform/data/Type.h"

#include <vector>

namespace Vantor {

struct BanditConfig;
enum class CharacterGender;

// The pool from which bandits with random moves draw.
struct NpcAttackStatesCollection {
    std::vector<OneOf<NpcAttackStateConfig>> StatesCollection;

    std::vector<const OneOf<NpcAttackStateConfig>*> GetRandomMoves(int movesAmount) const; // no entry twice; negative: OutOfRange
};

// Builds a bandit's attack moves from their configs, for the bandit factory.
class NpcAttackStateFactory {
public:
    explicit NpcAttackStateFactory(const NpcAttackStatesCollection& movesCollection) : _movesCollection(movesCollection) {}

    // Empty entries of the config are skipped.
    std::vector<Own<INpcAttackState>> CreateAttackStates(Character& character, CharacterGender gender, const BanditConfig& config) const;
    static Own<INpcAttackState> CreateAttackState(Character& character, CharacterGender gender, const OneOf<NpcAttackStateConfig>& config);

private:
    const NpcAttackStatesCollection& _movesCollection;
};

} // namespace Vantor
