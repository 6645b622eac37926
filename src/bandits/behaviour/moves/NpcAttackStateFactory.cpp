/*
 * Turns the move configs of a bandit into move objects. The configs come either from the bandit's
 * own list or from a random draw out of the shared pool, and both ways lead through the same chain
 * of kind checks. Configs are handed on by pointer and reference, and the grenade move keeps such
 * a reference, so they must outlive the moves.
 */
#include "bandits/behaviour/moves/NpcAttackStateFactory.h"

#include "bandits/behaviour/guns/AcidShootsNpcAttackState.h"
#include "bandits/behaviour/guns/ArcNpcAttackStates.h"
#include "bandits/behaviour/guns/ShootNpcAttackState.h"
#include "bandits/behaviour/moves/AoeNpcAttackState.h"
#include "bandits/behaviour/moves/ArenaAttackNpcState.h"
#include "bandits/behaviour/moves/DashMoveNpcAttackState.h"
#include "bandits/behaviour/moves/FistNpcAttackState.h"
#include "bandits/behaviour/moves/GrenadeNpcAttackState.h"
#include "bandits/spawning/BanditConfig.h"
#include "core/utility/ArrayExtensions.h"

namespace Vantor {

// Shuffles pointers, which leaves the pool itself in order, and keeps the front of the result.
// Asking for 3 of 9 gives three different entries; asking for 20 gives all nine in random order.
std::vector<const OneOf<NpcAttackStateConfig>*> NpcAttackStatesCollection::GetRandomMoves(int movesAmount) const {
    // Must come before the conversion to size_t below, where -1 would become a huge number and
    // select the whole pool.
    if (movesAmount < 0) throw OutOfRange("A negative number of random moves");
    std::vector<const OneOf<NpcAttackStateConfig>*> moves;
    for (const auto& move : StatesCollection) moves.push_back(&move);
    Shuffle(moves);
    moves.resize(std::min<size_t>(movesAmount, moves.size()));
    return moves;
}

std::vector<Own<INpcAttackState>> NpcAttackStateFactory::CreateAttackStates(
    Character& character, CharacterGender gender, const BanditConfig& config) const {
    std::vector<Own<INpcAttackState>> states;
    auto add = [&](const OneOf<NpcAttackStateConfig>& move) {
        // An entry without a move is left out, so the list can be shorter than the config but
        // holds no null.
        if (Own<INpcAttackState> state = CreateAttackState(character, gender, move)) states.push_back(std::move(state));
    };
    // With random moves the bandit's own AttackStates are ignored.
    if (config.IsRandomMoves)
        for (const auto* move : _movesCollection.GetRandomMoves(config.CountRandomMoves)) add(*move);
    else
        for (const auto& move : config.AttackStates) add(move);
    return states;
}

// A new kind of config needs its own line here. Without one it ends at the null below, and
// CreateAttackStates drops it without an error.
Own<INpcAttackState> NpcAttackStateFactory::CreateAttackState(
    Character& character, CharacterGender gender, const OneOf<NpcAttackStateConfig>& config) {
    if (auto* dash = config.As<DashNpcAttackStateConfig>()) return Make<DashMoveNpcAttackState>(character, gender, *dash);
    if (auto* slam = config.As<AoeNpcAttackStateConfig>()) return Make<AoeNpcAttackState>(character, gender, *slam);
    if (auto* acid = config.As<AcidShotsNpcAttackStateConfig>()) return Make<AcidShootsNpcAttackState>(character, gender, *acid);
    if (auto* arena = config.As<ArenaAttackNpcStateConfig>()) return Make<ArenaAttackNpcState>(character, gender, *arena);
    if (auto* gun = config.As<ShootNpcAttackStateConfig>()) return Make<ShootNpcAttackState>(character, gender, *gun);
    if (auto* fist = config.As<MeleeNpcAttackStateConfig>()) return Make<FistNpcAttackState>(character, gender, *fist);
    if (auto* grenade = config.As<GrenadeNpcAttackStateConfig>()) return Make<GrenadeNpcAttackState>(character, gender, *grenade);
    if (auto* arc = config.As<ArcShootNpcAttackStateConfig>()) return Make<ArcShootNpcAttackState>(character, gender, *arc);
    if (auto* volley = config.As<ArcShotgunNpcAttackStateConfig>()) return Make<ArcShotgunNpcAttackState>(character, gender, *volley);
    return nullptr;
}

} // namespace Vantor
