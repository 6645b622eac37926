#pragma once

#include "platform/physics/Collider.h"
#include "world/buildings/EntranceAreaView.h"
#include "world/sound/SoundConfig.h"

#include <optional>
#include <string>

namespace Vantor {

// The doors of a house, a garage or a gate, that open and close together.
class DoorEntrance final : public Component {
public:
    // A leaf. It moves to where its open marker is, and back; closed, its collider bars the way.
    struct Door {
        Ref<Object> DoorObject, OpenPoint;
        std::optional<Pose> Closed{}, Opened{}; // recorded at the first move
    };

    const std::string& Id() const { return _id; } // for quests; may be empty

    Object* DoorCenter() const { return _centerPoint.Get(); } // null: the player cannot open it

    Object& LockPoint() const { return *_lockPoint; } // the player faces it while hacking

    EntranceAreaView* ShowAreaView() const { return _showAreaView.Get(); }

    float AnimationDuration() const { return _animationTime; } // seconds

    bool IsOpened() const { return _isOpened; }

    float SqrActivationDistance() const { return _doorDistance * _doorDistance; }

    // A blocked entrance ignores these.
    void SetOpenedAnimatedIfUnblocked(bool isOpened) { SetOpened(isOpened, true); }

    void SetOpenedImmediatelyIfUnblocked(bool isOpened) { SetOpened(isOpened, false); }

    void SetInviting(bool isInviting) { // marks the way in
        if (_invitation) _invitation->SetActive(isInviting);
    }

    void SetBlocked(bool isBlocked) {
        _isBlocked = isBlocked;
        if (_padlock) _padlock->SetActive(isBlocked);
        SetInviting(!isBlocked);
    }

    static void Describe(Describer<DoorEntrance>& type) {
        type.Fields<&DoorEntrance::_id, &DoorEntrance::_doorDistance, &DoorEntrance::_animationTime, &DoorEntrance::_isBlocked,
            &DoorEntrance::_doors>();
        type.Optional<&DoorEntrance::_centerPoint, &DoorEntrance::_lockPoint, &DoorEntrance::_showAreaView, &DoorEntrance::_padlock,
            &DoorEntrance::_invitation, &DoorEntrance::_openSound, &DoorEntrance::_closeSound>();
    }

private:
    friend void Check(const DoorEntrance& entrance, Problems& problems);
    void SetOpened(bool isOpened, bool isAnimated);
    void Move(Door& door, bool isAnimated);

    std::string _id;
    Ref<Object> _centerPoint, _lockPoint;
    Ref<Object> _padlock, _invitation; // shown while it is blocked, and while it is not
    Ref<EntranceAreaView> _showAreaView;
    float _animationTime = 0.7f, _doorDistance = 5; // seconds; m
    std::vector<Door> _doors;
    SoundData _openSound, _closeSound; // a door without them is silent
    bool _isBlocked = false, _isOpened = false;
};

} // namespace Vantor
