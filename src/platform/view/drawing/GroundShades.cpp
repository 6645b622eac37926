#include "platform/view/drawing/GroundShades.h"

#include "platform/view/Environment.h"
#include "platform/view/Renderers.h"
#include "platform/view/drawing/Stage.h"
#include "platform/view/drawing/World.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr Color Dark{0.118f, 0.125f, 0.22f, 1};
const PropertyId Interior = PropertyOf("_Interior"), Appear = PropertyOf("_Appear"), WetnessId = PropertyOf("_Wetness");

// A shade's mesh: a middle, and a ring of cells in which it fades. Houses need only the ring, which reaches a little under the wall because
// the ground's cells bend differently. It has four cells along each wall, to follow the bend.
std::shared_ptr<Mesh> ShadedGround(bool isRing) {
    auto mesh = std::make_shared<Mesh>();
    const int inner = isRing ? 4 : 1, Lines = inner + 3;
    for (int z = 0; z < Lines; ++z)
        for (int x = 0; x < Lines; ++x) {
            auto place = [&](int i) { return std::clamp((float(i) - 1) / float(inner), 0.0f, 1.0f) - 0.5f; };
            auto offset = [&](int i) {
                // Of the fade's width: 7 cm at a shop. Where that is more than a quarter of a wall's thickness, the ring's cells overlap.
                float below = isRing ? 0.015f : 0;
                return i == 0 ? -1.0f : i == 1 ? below : i == Lines - 2 ? -below : i == Lines - 1 ? 1.0f : 0.0f;
            };
            mesh->Vertices.push_back({place(x), 0, place(z)});
            mesh->Offsets.push_back({offset(x), 0, offset(z)});
        }
    mesh->Parts.resize(1);
    for (int z = 0; z + 1 < Lines; ++z)
        for (int x = 0; x + 1 < Lines; ++x) {
            if (isRing && std::min(x, z) > 0 && std::max(x, z) < Lines - 2) continue;
            int a = z * Lines + x, b = a + 1, c = a + Lines, d = c + 1;
            // The diagonal runs outwards, so that the corners fade round.
            if ((2 * x + 2 < Lines) == (2 * z + 2 < Lines))
                mesh->Parts[0].insert(mesh->Parts[0].end(), {a, c, d, a, d, b});
            else
                mesh->Parts[0].insert(mesh->Parts[0].end(), {a, c, b, b, c, d});
        }
    return mesh;
}

// The mesh of a lamp's light, which is wider than a shade: eight by eight cells, without those outside the circle.
std::shared_ptr<Mesh> LitGround() {
    auto mesh = std::make_shared<Mesh>();
    constexpr int Cells = 8;
    mesh->Parts.resize(1);
    for (int z = 0; z <= Cells; ++z)
        for (int x = 0; x <= Cells; ++x) {
            mesh->Vertices.push_back({});
            mesh->Offsets.push_back({2 * float(x) / Cells - 1, 0, 2 * float(z) / Cells - 1});
            int a = z * (Cells + 1) + x, b = a + 1, c = a + Cells + 1, d = c + 1;
            auto nearest = [](int i) { return std::abs(float(i) + 0.5f - Cells / 2) - 0.5f; };
            bool isLit = std::hypot(nearest(x), nearest(z)) < Cells / 2;
            if (x < Cells && z < Cells && isLit) mesh->Parts[0].insert(mesh->Parts[0].end(), {a, c, d, a, d, b});
        }
    return mesh;
}

struct ShadePainter {
    Program Text{"shades", ContactShader().Vertex, ContactShader().Fragment};
    std::shared_ptr<Mesh> Below = ShadedGround(false), Around = ShadedGround(true), Lit = LitGround();
    MeshBuffer BelowBuffer{Below}, AroundBuffer{Around}, LitBuffer{Lit};
    StreamBuffer Instances{GL_ARRAY_BUFFER};
    std::vector<Instance> Packed;
};

} // namespace

float Wetness(const Camera& camera) { return camera.BendsWorld ? ShaderGlobals::Values().Float(WetnessId) : 0; }

void DrawGroundShades(const Camera& camera) {
    static ShadePainter& painter = *new ShadePainter;
    constexpr float NightFades = 0.4f; // how much of the night's blue a light removes
    constexpr float Reach = 60, AboveGround = 0.025f, HouseFade = 1.5f, HouseStrength = 0.5f, ShopReach = 4.5f; // metres
    constexpr Color ShopLight{1, 0.72f, 0.36f, 1}; // from shop windows
    Vector3 eye = camera.GetObject().Position();
    std::array<Plane, 6> view = PlanesOf(camera.CullingMatrix());
    Bend bend = Bend::For(camera);
    auto isInView = [&](const Component& thing, float radius, float fade) {
        constexpr float diagonal = 1.42f; // the meshes are square
        Vector3 place = thing.GetObject().Position();
        if (!camera.Shows(thing) || Distance(place, eye) > Reach) return false;
        place.y -= bend.At(eye, place);
        return !IsOutside(view, place, radius + fade * diagonal);
    };
    constexpr float Night = 0.38f; // the night sky's green; lamps add less under a brighter sky
    float darkness = Night / std::max(Night, Environment::AmbientSky.g);
    float lightsOn = ShaderGlobals::Values().Float(Interior) * darkness * darkness;
    painter.Packed.clear();
    auto add = [&](Vector3 at, Vector3 forward, Vector2 size, float fade, float strength, Color tint = Dark) {
        Vector3 along = Normalize(Flat(forward));
        painter.Packed.push_back(
            {.Place = {{{at.x, at.y + AboveGround, at.z, along.x}, {size.x / 2, size.y / 2, fade, strength}, {along.z}}},
                .Tint = {tint.r, tint.g, tint.b, tint.a}});
    };
    for (const GroundShade* shade : GroundShade::Active()) {
        const Object& object = shade->GetObject();
        if (!isInView(*shade, shade->Size.Length() / 2, shade->Fade)) continue;
        const auto* mesh = object.Find<MeshRenderer>(); // a tree that turns see-through takes its shade with it
        float appears = mesh && mesh->Overrides().Has(Appear) ? mesh->Overrides().Float(Appear) : 1;
        add(object.Position(), object.Forward(), shade->Size, shade->Fade, shade->Strength * appears);
    }
    size_t shades = painter.Packed.size();
    for (const GroundLight* light : GroundLight::Active()) {
        const Object& object = light->GetObject();
        if (lightsOn == 0 || !isInView(*light, 0, light->Radius)) continue;
        add(object.Position(), Vector3(0, 0, 1), {}, light->Radius, light->Strength * lightsOn, light->Tint.WithAlpha(NightFades));
    }
    size_t lamps = painter.Packed.size();
    // Wet ground mirrors a lamp as a streak towards the eye.
    float wetness = Wetness(camera);
    auto addMirrored = [&](const GroundLight& lamp) {
        constexpr float bulb = 4, nearest = 4, low = 6; // metres: its height; a streak comes no nearer to the eye
        if (lamp.Radius < low) return; // the lights of cars and doors lie low
        Vector3 foot = lamp.GetObject().Position(), way = Flat(eye - foot);
        float share = bulb / (bulb + std::max(eye.y - foot.y, 1.0f)), distance = way.Length() * (1 - share);
        if (distance < nearest || distance > Reach) return;
        // A thin streak in a wide glow: a single shade would show its corners.
        add(foot + way * share, way, {0.05f, 2.2f}, 0.8f, 0.8f * wetness * lightsOn, lamp.Tint);
        add(foot + way * share, way, {0.05f, 0.6f}, 2.2f, 0.55f * wetness * lightsOn, lamp.Tint);
    };
    auto addHouses = [&](bool onlyShops, float fade, float strength, Color tint) {
        for (const Batch& batch : Stage::Batches()) {
            if (batch.When != Stratum::Solid || batch.Drawn != Look::Wall) continue;
            for (const Batch::Sight& sight : batch.Seen) {
                const auto& [x, y, z] = sight.Thing->Place;
                Vector3 right(x[0], y[0], z[0]), up(x[1], y[1], z[1]), forward(x[2], y[2], z[2]), middle(x[3], y[3], z[3]);
                Vector3 foot = middle - up * 0.5f;
                bool isMeant = !onlyShops || sight.Thing->Values[3] > 0;
                if (isMeant && sight.Distance < Reach && foot.y < 0.5f)
                    add(foot, forward, {right.Length(), forward.Length()}, fade, strength, tint);
            }
        }
    };
    addHouses(false, HouseFade, HouseStrength, Dark);
    size_t houses = painter.Packed.size();
    if (lightsOn > 0) addHouses(true, ShopReach, lightsOn * 0.55f, ShopLight.WithAlpha(NightFades));
    size_t shops = painter.Packed.size();
    if (lightsOn > 0 && wetness > 0)
        for (const GroundLight* light : GroundLight::Active())
            if (camera.Shows(*light)) addMirrored(*light);
    size_t mirrored = painter.Packed.size();
    if (painter.Packed.empty()) return;
    painter.Instances.Fill(painter.Packed.data(), painter.Packed.size() * sizeof(Instance));
    painter.Text.Use();
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    auto draw = [&](MeshBuffer& buffer, size_t from, size_t to) {
        if (from == to) return;
        buffer.Draw(-1, from * sizeof(Instance), int(to - from));
    };
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    draw(painter.BelowBuffer, 0, shades);
    draw(painter.AroundBuffer, lamps, houses);
    glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA); // light brings out the color of what it falls on
    for (int i = 0; i < 3; ++i) { // each pass can at most double the brightness
        draw(painter.LitBuffer, shades, lamps);
        draw(painter.AroundBuffer, houses, shops);
    }
    if (wetness > 0) { // until here alpha says how much the ground mirrors
        glBlendFuncSeparate(GL_DST_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
        draw(painter.BelowBuffer, shops, mirrored);
        // Whatever shows the picture takes alpha for what it is again.
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    }
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
}

} // namespace Vantor::Platform
