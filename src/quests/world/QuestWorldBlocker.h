/*
 * Blocks a way with colliders and navigation obstacles, and opens it by setting an animator
 * trigger and switching both off. The two unlock methods share one path and differ only in their
 * trigger. Nothing here closes the way again.
 */
#pragma once

#include "core/Core.h"
#include "platform/animation/Animator.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/physics/Collider.h"

namespace Vantor {

// A barrier that closes a way until a quest opens it.
class QuestWorldBlocker final : public Component {
public:
    const std::string& Id() const { return _id; }

    void Unlock() { Open("Unlock"); }

    void UnlockInstantly() { Open("UnlockInstantly"); }

    // May be repeated, as happens when an opened barrier is unlocked again after its level part
    // returns.
    void DisableBlockers() {
        for (const Ref<Collider>& collider : _blockerColliders) collider->SetEnabled(false);
        for (const Ref<NavObstacle>& obstacle : _blockerNavMeshes) obstacle->SetEnabled(false);
    }

    static void Describe(Describer<QuestWorldBlocker>& type) {
        using Blocker = QuestWorldBlocker;
        type.Fields<&Blocker::_id, &Blocker::_animator, &Blocker::_blockerColliders, &Blocker::_blockerNavMeshes>();
    }

private:
    void Open(std::string_view trigger) {
        _animator->SetTrigger(ParameterOf(trigger));
        // The way is free at once, without waiting for the animation to finish.
        DisableBlockers();
    }

    std::string _id;
    Ref<Animator> _animator;
    std::vector<Ref<Collider>> _blockerColliders;
    std::vector<Ref<NavObstacle>> _blockerNavMeshes;
};

} // namespace Vantor
