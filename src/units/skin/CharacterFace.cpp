/*
 * Swaps the mesh of a head to match the mood read from the body's animator, and turns the head
 * toward a nearby player. OnFrame picks the mood and the look a few times a second and decides
 * whether to watch. OnLateFrame runs that decision out smoothly in every frame, through
 * _isWatching, _seen and _attention. Both depend on OnEnabled having found the head's renderer.
 */
#include "units/skin/CharacterFace.h"

#include "core/services/Services.h"
#include "platform/animation/Animator.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "units/character/Player.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Vantor {

static float BlinkPause() {
    static RandomSource random(1); // separate, so that faces take no draws from the gameplay generator
    return random.Between(1.5f, 5.5f); // s
}

static const std::shared_ptr<Mesh>& LookOf(const FaceConfig& face, Mood mood) {
    // In the order of Mood without Calm, hence the index less 1: Angry is 2 and reads looks[1]. A
    // new mood needs its entry at the same position.
    static constexpr std::optional<std::shared_ptr<Mesh>> FaceConfig::* looks[] = {
        &FaceConfig::Glad, &FaceConfig::Angry, &FaceConfig::Afraid, &FaceConfig::Hurt, &FaceConfig::Asleep};
    if (mood == Mood::Calm) return face.Calm;
    const std::optional<std::shared_ptr<Mesh>>& look = face.*looks[std::to_underlying(mood) - 1];
    return look ? *look : face.Calm;
}

// Recognizes a face by the very mesh that the head wears, so it finds nothing while a mask or
// another look is on.
static const FaceConfig* FaceOf(const MeshRenderer& head) {
    for (const FaceConfig* face : Content::All<FaceConfig>())
        if (face->Calm == head.GetMesh()) return face;
    return nullptr;
}

void CharacterFace::OnEnabled() {
    _head = GetObject().Get<MeshRenderer>();
    _limbs = GetObject().FindUp<Platform::Animator>(Inactive::Include);
    _shownUntil = _nextLook = 0;
    _nextBlink = Clock::Time() + BlinkPause();
    _isWatching = false;
    _attention = 0;
}

void CharacterFace::Show(Mood mood, float seconds) {
    _shownMood = mood;
    _shownUntil = Clock::Time() + seconds;
    // Lets the next frame update the face without waiting for the pause to end.
    _nextLook = 0;
}

// Read from the body's animation, so that the code which moves a character need not set its face. A limp body has no animation.
Mood CharacterFace::MoodNow() const {
    // The first test that holds wins: a character hit while aiming looks hurt, and a mood from
    // Show appears only when the body calls for none.
    static const ParameterId scared = ParameterOf("IsScared"), aiming = ParameterOf("Aiming");
    if (!_limbs) return Mood::Calm;
    if (!_limbs->IsEnabled()) return Mood::Asleep;
    if (_limbs->IsInState(_limbs->LayerIndex("Hits"), "Hit")) return Mood::Hurt;
    if (_limbs->Bool(scared)) return Mood::Afraid;
    if (_limbs->Bool(aiming)) return Mood::Angry;
    return Clock::Time() < _shownUntil ? _shownMood : Mood::Calm;
}

void CharacterFace::OnFrame() {
    constexpr float pause = 0.1f, closed = 0.13f, pained = 0.6f; // s
    double now = Clock::Time();
    if (now < _nextLook) return;
    Mood mood = MoodNow();
    // A hurt look stays for at least 0.6 s, even if the hit animation ends sooner.
    _nextLook = now + (mood == Mood::Hurt ? pained : pause);
    // The comparison relies on Calm and Glad being the first two moods.
    _isWatching = _watchesPlayer && mood <= Mood::Glad && SeesPlayer();
    // Tried again at each look until the head wears a known calm mesh; after that the face is
    // kept.
    if (!_face && !(_face = FaceOf(*_head))) return;
    bool blinks = mood == Mood::Calm && _face->Blinking && now >= _nextBlink;
    Wear(blinks ? *_face->Blinking : LookOf(*_face, mood));
    if (!blinks) return;
    // A blink at 10 s ends with the first frame from 10.13 s on, and the next one starts no sooner
    // than 11.5 s.
    _nextLook = now + closed;
    _nextBlink = now + BlinkPause();
}

// Another mesh than its own is a mask, which stays.
void CharacterFace::Wear(const std::shared_ptr<Mesh>& look) {
    std::shared_ptr<Mesh> seen = _head->GetMesh();
    if (seen != _worn && seen != _face->Calm) return;
    _head->SetMesh(look);
    _worn = look;
}

bool CharacterFace::SeesPlayer() {
    constexpr float reach = 4.5f, side = 95; // m; degrees
    auto* player = Services::TryGet<Player>();
    if (!player || !player->IsActiveInTree()) return false;
    Vector3 way = player->Position() - GetObject().Position();
    // Measured from the parent's direction, since the head's own is changed by OnLateFrame. The
    // shorter turn makes yaws of 170 and -170 differ by 20 degrees, not 340.
    if (way.Length() > reach || std::abs(ShorterTurn(Yaw(GetObject().Parent()->Forward()), Yaw(way))) > side) return false;
    // Left as it was when the player is out of sight, so the head turns away from the last place
    // seen.
    _seen = player->Position() + WorldUp * 0.75f;
    return true;
}

void CharacterFace::OnLateFrame() {
    constexpr float haste = 5, mostAside = 68, mostUp = 25; // a second; degrees
    // At 0.02 s a frame, a tenth of the remaining way is covered. The limit of 1 prevents
    // overshooting in a long frame.
    _attention += ((_isWatching ? 1.f : 0.f) - _attention) * std::min(1.f, haste * Clock::Delta());
    if (_attention < 0.01f || !_limbs || !_limbs->IsEnabled()) return;
    Object& head = GetObject();
    // In the parent's space, because the result is set as a local rotation.
    Vector3 way = head.Parent()->PointToLocal(_seen) - head.LocalPosition();
    float aside = std::clamp(Yaw(way), -mostAside, mostAside);
    float down = std::clamp(-std::atan2(way.y, Flat(way).Length()) * ToDegrees, -mostUp, mostUp);
    // Blends from the pose that the clips have just set, so at low attention the animation shows
    // through.
    head.SetLocalRotation(Slerp(head.LocalRotation(), FromEuler({down, aside, 0}), _attention));
}

} // namespace Vantor
