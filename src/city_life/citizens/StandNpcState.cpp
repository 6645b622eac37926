/*
 * Holds a citizen at a stored pose: raised drag resists pushes, and a routine sends it back by
 * navigation when it has moved too far. Close to the place, two short tweens take over and restore
 * position and rotation.
 */
#include "city_life/citizens/StandNpcState.h"

#include "platform/navigation/NavAgent.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Pose and drag are read at creation, so the drag must not be raised yet, or Exit would restore
// the wrong value.
StandNpcState::StandNpcState(Character& character, const StandUpConfig& config)
    : _config(config), _character(character), _startPose(character.GetObject().GetPose()), _standardDrag(character.PhysicsBody()->Drag()) {}

void StandNpcState::Enter() {
    _character->PhysicsBody()->SetDrag(_standardDrag * _config.DragMultiplyer);
    _character->Agent()->SetEnabled(false);
    _standRoutine = _character->StartRoutine(StandRoutine());
}

Routine StandNpcState::StandRoutine() {
    constexpr float settleTime = 0.5f; // s
    NavAgent& agent = *_character->Agent();
    for (;; co_await NextFrame()) {
        Vector3 offset = _character->GetObject().Position() - _startPose.Position;
        // The limits are squared: 0.2 is about 0.45 m and 1.5 about 1.22 m, so from 1 m away it
        // returns at normal speed.
        if (float sqrOffset = Dot(offset, offset); sqrOffset >= _config.MinOffset) {
            agent.SetEnabled(true);
            agent.Speed = sqrOffset > _config.MaxOffset ? _config.FastSpeed : _config.NormalSpeed;
            agent.SetDestination(_startPose.Position);
            _character->Animator().SetRunValue(Clamp01(agent.Speed - agent.Velocity().Length() / agent.Speed), false);
        } else if (agent.IsEnabled()) {
            agent.SetEnabled(false);
            _character->Animator().SetRunValue(0, false);
            _settleMove = MoveTo(*_character, _startPose.Position, settleTime);
            _settleTurn = TurnTo(*_character, _startPose.Rotation, settleTime);
        }
    }
}

void StandNpcState::Exit() {
    _standRoutine.Stop();
    _settleMove.Kill();
    _settleTurn.Kill();
    if (_character) _character->PhysicsBody()->SetDrag(_standardDrag);
}

} // namespace Vantor
