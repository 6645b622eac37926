/*
 * Looks for a player or camera that physics or animation has put where neither can be: nowhere,
 * outside the city, inside something solid, or with spinning bones. Look does nothing until there
 * is a player. The bones are collected once for each player object, and their turning is then
 * added up from frame to frame.
 */
#include "playtest/runner/PlayerWatch.h"

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "platform/view/Renderers.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "units/character/Player.h"
#include "units/skin/CharacterSkin.h"
#include "world/rendering/MainCameraService.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

// One test covers all three coordinates: a NaN or an infinity in any of them carries into the sum,
// and opposite infinities add up to NaN.
static bool IsSomewhere(Vector3 place) { return std::isfinite(place.x + place.y + place.z); }

void PlayerWatch::Look() {
    constexpr float seabed = -3.1f; // m
    const auto* service = Services::TryGet<PlayerService>();
    if (!service || !service->HasPlayer()) return;
    const Object& player = service->Player().GetObject();
    Vector3 place = service->Player().Position(); // the hips: the object's origin swings about with a ragdoll
    // This has to come before the comparisons, because NaN is not less than the seabed and would
    // pass there.
    if (!IsSomewhere(place)) throw InvalidData("the player is nowhere");
    if (place.y < seabed || !Content::Only<WorldPreprocessConfig>().Contains(place))
        throw InvalidData("the player has left the city, at " + PlaceText(place));
    CheckCamera(Services::Get<MainCameraService>().CameraTransform().Position());
    // A new player object brings new bones, so the old rotations and sums are dropped.
    if (_player.Get() != &player) FindLimbs(player);
    CheckLimbs();
}

// The camera may be inside a house, which turns see-through, or inside an invisible wall.
void PlayerWatch::CheckCamera(Vector3 place) {
    if (!IsSomewhere(place)) throw InvalidData("the camera is nowhere");
    std::array<Ref<Collider>, 8> around;
    // Things without a renderer are the invisible walls, and IHiddenObject marks the houses that
    // turn see-through. At most eight colliders are looked at.
    for (const Ref<Collider>& thing : Physics::Overlap(Shape::Sphere(0.1f), {place}, LayerMasks::Walls | LayerMasks::Ground, around))
        if (thing->GetObject().Find<Renderer>() && !thing->Find<IHiddenObject>())
            throw InvalidData(Format("the camera is inside {0}, at {1}", thing->GetObject().Name(), PlaceText(place)));
}

void PlayerWatch::FindLimbs(const Object& player) {
    _player = player;
    _limbs.clear();
    std::vector<Object*> bones{&player.GetDown<CharacterSkin>(Inactive::Include).RootBone()};
    // The list is also the queue of the search. It is walked by index, because inserting the
    // children may move its storage.
    for (size_t i = 0; i < bones.size(); ++i) {
        _limbs.push_back({*bones[i], bones[i]->LocalRotation()});
        bones.insert(bones.end(), bones[i]->Children().begin(), bones[i]->Children().end());
    }
}

// Fails when a bone spins. For comparison: a runner's knees reach about 500 degrees.
void PlayerWatch::CheckLimbs() {
    constexpr float spinning = 800, forgotten = 1.2f; // degrees; the decay rate per second
    // With this decay a steady turn settles near its speed divided by 1.2, so 800 degrees stands
    // for about 960 degrees a second.
    float kept = std::exp(-forgotten * Clock::Delta());
    for (Limb& limb : _limbs) {
        if (!limb.Bone) continue;
        Quaternion now = limb.Bone->LocalRotation();
        limb.Turned = limb.Turned * kept + Angle(std::exchange(limb.Rotation, now), now);
        // Written as a negation so that a NaN angle fails too.
        if (!(limb.Turned < spinning))
            throw InvalidData(Format("{0} of the player spins, at {1}", limb.Bone->Name(), PlaceText(_player->Position())));
    }
}

} // namespace Vantor
