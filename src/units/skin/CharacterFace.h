#pragma once

#include "platform/view/Renderers.h"
#include "units/character/Character.h"

#include <memory>
#include <optional>
#include <string>

namespace Vantor {

namespace Platform {
class Animator;
} // namespace Platform

enum class Mood { Calm, Glad, Angry, Afraid, Hurt, Asleep };

// The looks of one head. Without a mesh for a mood it looks calm.
struct FaceConfig {
    std::string Id;
    std::shared_ptr<Mesh> Calm;
    std::optional<std::shared_ptr<Mesh>> Blinking, Glad, Angry, Afraid, Hurt, Asleep;
};

// Shows on a head what its body does: it aims, cowers, is hit or lies there. It also blinks, and may look at the player. A mask stays as it
// is.
class CharacterFace final : public CharacterPart {
public:
    void Show(Mood mood, float seconds); // in place of calm

    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override; // turns the head after the clips have posed it

    static void Describe(Describer<CharacterFace>& type) { type.Fields<&CharacterFace::_watchesPlayer>(); }

private:
    Mood MoodNow() const;
    void Wear(const std::shared_ptr<Mesh>& look);
    bool SeesPlayer();

    const FaceConfig* _face = nullptr; // null while its head has only one look
    std::shared_ptr<Mesh> _worn; // the look that it has put on last
    Ref<MeshRenderer> _head;
    Ref<Platform::Animator> _limbs;
    Mood _shownMood = Mood::Calm; // in place of calm
    double _shownUntil = 0, _nextLook = 0, _nextBlink = 0; // game times
    bool _watchesPlayer = false, _isWatching = false;
    Vector3 _seen; // the eyes that it looks at
    float _attention = 0; // 0 to 1: how far the head has turned to them
};

} // namespace Vantor
