/*
 * Turns the flying particles of box effects into instances of the box mesh and adds them to a
 * batch of the Stage. Effects on a canvas, out of the camera's view or too far away are passed
 * over as a whole. The batch receives pointers into a static list that the next call clears, so it
 * must be drawn before then.
 */
#include "platform/view/drawing/Particles.h"

#include "platform/view/Environment.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Shapes.h"
#include "platform/view/drawing/Stage.h"
#include "platform/view/drawing/World.h"

#include <algorithm>

namespace Vantor::Platform {

static constexpr float Reach = 70; // metres

// What a squared color must be multiplied by to look in this light as it does by day.
static Color AgainstDarkness() {
    Color light = Daylight(Environment::AmbientEquator);
    // Light of 0.5 gives a factor of 2. The limits keep the factor between 1 and 10, so bright
    // light doesn't darken a color and black doesn't divide by zero.
    auto factor = [](float by) { return 1 / std::clamp(by, 0.1f, 1.0f); };
    return {factor(light.r), factor(light.g), factor(light.b), 1};
}

// A leaf that flies past right before the eye would look like a flag and cover the view.
static float PieceSize(float size, float distance) {
    constexpr float noLarger = 4; // metres
    // Within 4 metres the size shrinks with the distance, so a piece covers no more of the view
    // than at 4 metres: 0.2 metres become 0.05 at 1 metre.
    return size * std::min(1.0f, distance / noLarger);
}

float StreakWidth(float size, float distance) {
    constexpr float noThicker = 7; // metres
    return size * std::min(1.0f, distance / noThicker);
}

void GatherParticles(const Camera& camera) {
    static std::vector<Instance> boxes;
    static const int batch = Stage::TakeBatch(ShapeNamed("Box"), -1, Look::Plain, Stratum::Solid);
    boxes.clear();
    Color glow = AgainstDarkness();
    Vector3 eye = camera.GetObject().Position();
    for (ParticleEffect* effect : ParticleEffect::Active()) {
        if (!effect->Look.IsBox || effect->IsOnCanvas() || !camera.Shows(*effect)) continue;
        if (Distance(effect->GetObject().Position(), eye) > Reach) continue;
        float stretch = effect->Look.Stretch;
        Color light = effect->Look.Glows ? glow : Color{1, 1, 1, 1};
        for (const ParticleEffect::Particle& particle : effect->Flying()) {
            auto [at, size, color] = effect->See(particle);
            bool isStreak = stretch > 1;
            float distance = Distance(at, eye), width = isStreak ? StreakWidth(size, distance) : PieceSize(size, distance);
            // A streak keeps its full length and only gets thinner, while a piece shrinks as a
            // whole.
            float length = stretch * (isStreak ? size : width);
            // A streak points along its speed. Other pieces tumble by an angle worked out from
            // speed and age, so no rotation has to be stored.
            Quaternion turn =
                isStreak ? FromTo(WorldUp, particle.Speed) : FromEuler(particle.Speed * (70 * float(effect->Age() - particle.Born)));
            // The scaled axes become the columns of Place, from whose lengths the shader recovers
            // the size.
            Vector3 x = turn * Vector3(width, 0, 0), y = turn * Vector3(0, length, 0), z = turn * Vector3(0, 0, width);
            // Colors are squared because the shader takes the root at the end. The last of Values,
            // 1, switches off the darkening near the ground.
            boxes.push_back({.Place = {{{x.x, y.x, z.x, at.x}, {x.y, y.y, z.y, at.y}, {x.z, y.z, z.z, at.z}}},
                .Tint = {color.r * color.r * light.r, color.g * color.g * light.g, color.b * color.b * light.b, 1},
                .Values = {0, 0, 0, 1}});
        }
    }
    // Pointers are taken only now, since a growing vector would have moved the boxes.
    for (const Instance& box : boxes) Stage::Batches()[batch].Seen.push_back({0, &box});
}

} // namespace Vantor::Platform
