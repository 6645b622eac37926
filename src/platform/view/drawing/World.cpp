#include "platform/view/drawing/World.h"

#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Flats.h"
#include "platform/view/drawing/Particles.h"
#include "platform/view/drawing/Shadows.h"
#include "platform/view/drawing/Stage.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr float FarAway = 24; // metres: from here on plainer meshes do
constexpr Color Dark{0.118f, 0.125f, 0.22f, 1}; // where things touch the ground

DrawCounts counts;

struct Painter {
    std::vector<Program> Solid; // by their Look; all at once, since making one takes longer than a frame may
    Program Contact = Make("contact", ContactShader()), Sky = Make("sky", SkyShader());
    GLint SkyToWorld = Sky.Place("toWorld"), SkyExtent = Sky.Place("extent"), SkyTop = Sky.Place("top"), SkySun = Sky.Place("sunTint"),
          SkySize = Sky.Place("sunSize");
    StreamBuffer Frame{GL_UNIFORM_BUFFER}, Instances{GL_ARRAY_BUFFER};
    std::shared_ptr<Mesh> Below = ShadedGround(false), Around = ShadedGround(true);
    MeshBuffer BelowBuffer{Below}, AroundBuffer{Around};
    GLuint Nothing = 0;
    std::vector<Instance> Packed;

    static Program Make(std::string_view name, const ShaderText& text) { return Program(name, text.Vertex, text.Fragment); }

    Painter() {
        glGenVertexArrays(1, &Nothing);
        for (int look = 0; look < Looks; ++look) Solid.push_back(Make("solid", SolidShader(Look(look))));
    }

    const Program& For(Look look) const { return Solid[size_t(look)]; }

    // Four by four pieces below the thing, because of the bend, and a ring of them where the shade fades. Houses only need the ring, and a
    // little of it below the wall: the ground is cut otherwise, so its edge isn't where one thinks.
    static std::shared_ptr<Mesh> ShadedGround(bool isRing) {
        auto mesh = std::make_shared<Mesh>();
        constexpr int Lines = 7;
        for (int z = 0; z < Lines; ++z)
            for (int x = 0; x < Lines; ++x) {
                auto place = [&](int i) {
                    float share = std::clamp((float(i) - 1) / 4, 0.0f, 1.0f) - 0.5f;
                    return isRing && i > 0 && i < Lines - 1 ? share * 0.97f : share;
                };
                auto offset = [](int i) { return i == 0 ? -1.0f : i == Lines - 1 ? 1.0f : 0.0f; };
                mesh->Vertices.push_back({place(x), 0, place(z)});
                mesh->Offsets.push_back({offset(x), 0, offset(z)});
            }
        mesh->Parts.resize(1);
        for (int z = 0; z + 1 < Lines; ++z)
            for (int x = 0; x + 1 < Lines; ++x) {
                if (isRing && std::min(x, z) > 0 && std::max(x, z) < Lines - 2) continue;
                int a = z * Lines + x, b = a + 1, c = a + Lines, d = c + 1;
                // The diagonal runs outwards, so that the corners fade round.
                if ((x < 3) == (z < 3))
                    mesh->Parts[0].insert(mesh->Parts[0].end(), {a, c, d, a, d, b});
                else
                    mesh->Parts[0].insert(mesh->Parts[0].end(), {a, c, b, b, c, d});
            }
        return mesh;
    }
};

Painter& ThePainter() {
    static Painter& painter = *new Painter; // its context ends with the program
    return painter;
}

const PropertyId BendAmount = PropertyOf("_BendAmount"), BendPower = PropertyOf("_BendPower"), SkyTopId = PropertyOf("_TintColor"),
                 SunSize = PropertyOf("_SunSize"), SunBrightness = PropertyOf("_SunBrightness"), SunColor = PropertyOf("_SunColor"),
                 Night = PropertyOf("_CubemapTransition"), InteriorId = PropertyOf("_Interior");

using Numbers = std::array<float, 4>;

// The block that all shaders read.
struct FrameValues {
    Matrix4 ToClip, ToShadow;
    Numbers Eye{}, Sun{}, SunColor{}, Sky{}, Equator{}, Ground{}, Fog{}, FogRange{};
};

Numbers Squared(Color color, float strength = 1) {
    return {color.r * color.r * strength, color.g * color.g * strength, color.b * color.b * strength, 0};
}

float LightsOn() { return ShaderGlobals::Values().Float(InteriorId); }

FrameValues ValuesFor(const Camera& camera, Bend bend, const ShadowView& shadows) {
    FrameValues values{camera.Projection() * camera.WorldToCamera(), shadows.ToMap};
    Vector3 eye = camera.GetObject().Position();
    values.Eye = {eye.x, eye.y, eye.z, bend.Amount};
    if (Light* sun = Light::Sun()) {
        Vector3 way = sun->GetObject().Forward();
        values.Sun = {way.x, way.y, way.z, shadows.IsOn ? shadows.Strength * sun->ShadowStrength : 0};
        values.SunColor = Squared(sun->Tint, sun->Intensity);
    }
    values.SunColor[3] = bend.Power;
    values.Sky = Squared(Environment::AmbientSky);
    values.Sky[3] = LightsOn();
    values.Equator = Squared(Environment::AmbientEquator);
    values.Ground = Squared(Environment::AmbientGround);
    Color fog = Environment::FogColor;
    values.Fog = {fog.r, fog.g, fog.b, Environment::FogOn && camera.BendsWorld ? 1.0f : 0.0f};
    values.FogRange = {Environment::FogStart, 1 / std::max(0.01f, Environment::FogEnd - Environment::FogStart), float(Clock::Time()),
        float(Clock::UnscaledTime())};
    return values;
}

// What the camera sees goes to its batch.
void Gather(const Camera& camera, Bend bend) {
    std::array<Plane, 6> planes = PlanesOf(camera.CullingMatrix());
    Vector3 eye = camera.GetObject().Position();
    std::vector<Batch>& batches = Stage::Batches();
    for (const Stage::Thing& thing : Stage::Things()) {
        if (!(thing.Layer & camera.Layers)) continue;
        float toMiddle = Distance(thing.Middle, eye), distance = toMiddle - thing.Radius;
        float reach = camera.CullDistances[std::countr_zero(thing.Layer)];
        if (distance > (reach > 0 ? reach : camera.FarPlane)) continue;
        Vector3 middle = thing.Middle;
        middle.y -= bend.At(eye, middle);
        bool isOutside = false;
        for (const Plane& plane : planes) isOutside |= Dot(plane.Normal, middle) + plane.Distance < -thing.Radius;
        if (isOutside || thing.Drawn->Renderer->IsGone()) continue;
        Stage::Refresh(*thing.Drawn);
        ++counts.Things;
        for (DrawnMesh::Pass& pass : thing.Drawn->Passes)
            batches[distance > FarAway ? pass.FarBatch : pass.Batch].Seen.push_back({toMiddle, &pass.Thing});
    }
}

// Fills the buffer with the instances of these batches, one batch behind the other, and draws them in that order.
class Strokes {
public:
    Strokes(Painter& painter, std::vector<Batch*> batches) : _painter(painter), _batches(std::move(batches)) {
        painter.Packed.clear();
        for (Batch* batch : _batches)
            for (const Batch::Sight& sight : batch->Seen) painter.Packed.push_back(*sight.Thing);
        if (!painter.Packed.empty()) painter.Instances.Fill(painter.Packed.data(), painter.Packed.size() * sizeof(Instance));
    }

    template <class F> void Draw(F prepare) const {
        _painter.Instances.Bind();
        size_t first = 0;
        for (Batch* batch : _batches) {
            prepare(*batch);
            batch->Buffer->Draw(batch->Part, first * sizeof(Instance), int(batch->Seen.size()));
            first += batch->Seen.size();
        }
    }

private:
    Painter& _painter;
    std::vector<Batch*> _batches;
};

std::vector<Batch*> Of(Stratum when) {
    std::vector<Batch*> found;
    for (Batch& batch : Stage::Batches())
        if (batch.When == when && !batch.Seen.empty()) found.push_back(&batch);
    return found;
}

void DrawSolids(Painter& painter) {
    std::vector<Batch*> batches = Of(Stratum::Solid);
    for (Batch* batch : batches) std::ranges::sort(batch->Seen, {}, &Batch::Sight::Distance); // hidden pixels cost little then
    // Streets come late, since their middle is far away: much of them is hidden by what stands there.
    std::ranges::sort(batches, {}, [](const Batch* batch) { return batch->Seen.front().Distance; });
    Strokes(painter, batches).Draw([&](const Batch& batch) {
        painter.For(batch.Drawn).Use();
        glCullFace(batch.Drawn == Look::Mark ? GL_FRONT : GL_BACK);
    });
    glCullFace(GL_BACK);
}

// First their depth alone, then their color: one does not see a house's back through its front.
void DrawSeeThrough(Painter& painter) {
    std::vector<Batch*> batches = Of(Stratum::SeeThrough);
    for (Batch* batch : batches) std::ranges::sort(batch->Seen, std::greater(), &Batch::Sight::Distance);
    std::ranges::sort(batches, std::greater(), [](const Batch* batch) { return batch->Seen.front().Distance; });
    for (Batch* batch : batches) {
        Strokes strokes(painter, {batch});
        bool isFlat = batch->Drawn == Look::Flat;
        painter.For(batch->Drawn).Use();
        if (isFlat) {
            glDisable(GL_CULL_FACE);
            glDepthMask(GL_FALSE);
        } else {
            glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
            strokes.Draw([](const Batch&) {});
            glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        }
        strokes.Draw([](const Batch&) {});
        glEnable(GL_CULL_FACE);
        glDepthMask(GL_TRUE);
    }
}

void DrawBehind(Painter& painter) {
    std::vector<Batch*> batches = Of(Stratum::Behind);
    if (batches.empty()) return;
    glDepthFunc(GL_GREATER);
    glDepthMask(GL_FALSE);
    Strokes(painter, batches).Draw([&](const Batch& batch) { painter.For(batch.Drawn).Use(); });
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
}

void DrawSky(Painter& painter, const Camera& camera, const Target& into) {
    if (!Environment::Sky) return;
    // Only above the horizon: below it, what nothing covers is as foggy as the clear color.
    float height = std::tan(camera.FieldOfView * 0.5f * ToRadians), width = height * camera.Aspect(), lowest = 1;
    for (float side : {-1.0f, 1.0f}) {
        auto steepness = [&](float row) { return (camera.GetObject().Rotation() * Vector3(side * width, row * height, 1)).y; };
        float bottom = steepness(-1), top = steepness(1);
        if (bottom >= 0) lowest = 0;
        if (bottom < 0 && top > 0) lowest = std::min(lowest, bottom / (bottom - top));
    }
    if (lowest == 1) return;
    const Material& sky = *Environment::Sky;
    painter.Sky.Use();
    glUniformMatrix4fv(painter.SkyToWorld, 1, GL_FALSE, camera.CameraToWorld().Columns.data());
    glUniform2f(painter.SkyExtent, width, height);
    Color top = sky.GetColor(SkyTopId), sun = sky.GetColor(SunColor);
    glUniform4f(painter.SkyTop, top.r, top.g, top.b, 1);
    glUniform4f(painter.SkySun, sun.r, sun.g, sun.b, sky.Float(SunBrightness));
    glUniform2f(painter.SkySize, sky.Float(SunSize), sky.Float(Night));
    glBindVertexArray(painter.Nothing);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, GLint(lowest * float(into.Height())), into.Width(), into.Height());
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glDisable(GL_SCISSOR_TEST);
    ++Graphics::Calls;
}

// The soft dark under things that stand on the ground, houses have a wide one; and the light below lamps.
void DrawContacts(Painter& painter, const Camera& camera) {
    constexpr float NightFades = 0.4f; // in the light its blue goes
    constexpr float Reach = 60, AboveGround = 0.025f, HouseFade = 1.5f, HouseStrength = 0.5f; // metres
    Vector3 eye = camera.GetObject().Position();
    painter.Packed.clear();
    auto add = [&](Vector3 at, Vector3 forward, Vector2 size, float fade, float strength, Color tint = Dark) {
        Vector3 along = Normalize(Flat(forward));
        painter.Packed.push_back(
            {.Place = {{{at.x, at.y + AboveGround, at.z, along.x}, {size.x / 2, size.y / 2, fade, strength}, {along.z}}},
                .Tint = {tint.r, tint.g, tint.b, tint.a}});
    };
    for (const GroundShade* shade : GroundShade::Active()) {
        const Object& object = shade->GetObject();
        if (shade->IsGone() || !(1u << object.Layer() & camera.Layers) || Distance(object.Position(), eye) > Reach) continue;
        add(object.Position(), object.Forward(), shade->Size, shade->Fade, shade->Strength);
    }
    size_t shades = painter.Packed.size();
    for (const GroundLight* light : GroundLight::Active()) {
        const Object& object = light->GetObject();
        if (LightsOn() == 0 || light->IsGone() || !(1u << object.Layer() & camera.Layers) || Distance(object.Position(), eye) > Reach)
            continue;
        add(object.Position(), Vector3(0, 0, 1), {}, light->Radius, light->Strength * LightsOn(), light->Tint.WithAlpha(NightFades));
    }
    size_t small = painter.Packed.size();
    for (const Batch* batch : Of(Stratum::Solid)) {
        if (batch->Drawn != Look::Wall) continue;
        for (const Batch::Sight& sight : batch->Seen) {
            const auto& [x, y, z] = sight.Thing->Place;
            Vector3 right(x[0], y[0], z[0]), up(x[1], y[1], z[1]), forward(x[2], y[2], z[2]), middle(x[3], y[3], z[3]);
            Vector3 foot = middle - up * 0.5f;
            if (sight.Distance < Reach && foot.y < 0.5f) add(foot, forward, {right.Length(), forward.Length()}, HouseFade, HouseStrength);
        }
    }
    if (painter.Packed.empty()) return;
    painter.Instances.Fill(painter.Packed.data(), painter.Packed.size() * sizeof(Instance));
    painter.Contact.Use();
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    auto draw = [&](MeshBuffer& buffer, size_t from, size_t to) {
        if (from == to) return;
        buffer.Draw(-1, from * sizeof(Instance), int(to - from));
    };
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    draw(painter.BelowBuffer, 0, shades);
    draw(painter.AroundBuffer, small, painter.Packed.size());
    glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA); // light brings out the color of what it falls on
    for (int i = 0; i < 2; ++i) draw(painter.BelowBuffer, shades, small); // each time it can do no more than double it
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
}

// Things on canvases have a light of their own, whatever the hour: from the upper left, behind the eye.
FrameValues ValuesForCanvas(const Camera& camera, const Matrix4& toClip) {
    FrameValues values{toClip};
    Vector3 eye = camera.GetObject().Position(), way = camera.GetObject().Rotation() * Normalize(Vector3(0.5f, -0.7f, 0.6f));
    values.Eye = {eye.x, eye.y, eye.z, 0};
    values.Sun = {way.x, way.y, way.z, 0};
    values.SunColor = {1.2f, 1.1f, 0.95f, 1};
    values.Sky = {0.6f, 0.62f, 0.7f, 0}, values.Equator = {0.5f, 0.5f, 0.55f, 0}, values.Ground = {0.35f, 0.33f, 0.35f, 0};
    return values;
}

} // namespace

Bend Bend::For(const Camera& camera) {
    if (!camera.BendsWorld || !ShaderGlobals::HasKeyword("_WORLDBEND")) return {};
    const PropertyValues& globals = ShaderGlobals::Values();
    return {globals.Float(BendAmount), globals.Float(BendPower)};
}

float Bend::At(Vector3 eye, Vector3 point) const {
    if (Amount == 0) return 0;
    return Amount * (std::pow(std::abs(point.x - eye.x), Power) + std::pow(std::abs(point.z - eye.z), Power));
}

const DrawCounts& LastCounts() { return counts; }

void DrawOnCanvas(MeshRenderer& model, const Camera& camera, const Matrix4& toClip) {
    Painter& painter = ThePainter();
    DrawnMesh* drawn = Stage::Find(model);
    if (!drawn) return;
    FrameValues values = ValuesForCanvas(camera, toClip);
    painter.Frame.Fill(&values, sizeof values);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, painter.Frame.Number());
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glClear(GL_DEPTH_BUFFER_BIT);
    for (const DrawnMesh::Pass& pass : drawn->Passes) {
        const Batch& batch = Stage::Batches()[pass.Batch];
        painter.For(batch.Drawn).Use();
        glCullFace(batch.Drawn == Look::Mark ? GL_FRONT : GL_BACK);
        painter.Instances.Fill(&pass.Thing, sizeof pass.Thing);
        batch.Buffer->Draw(batch.Part, 0, 1);
    }
    glCullFace(GL_BACK);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

void DrawWorld(Camera& camera, Target& into) {
    Camera::BeforeDrawing.Raise(camera);
    Painter& painter = ThePainter();
    counts = {};
    for (Batch& batch : Stage::Batches()) batch.Seen.clear();
    Bend bend = Bend::For(camera);
    ShadowView shadows = ShadowView::For(camera);
    Gather(camera, bend);
    GatherParticles(camera);
    FrameValues values = ValuesFor(camera, bend, shadows);
    painter.Frame.Fill(&values, sizeof values);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, painter.Frame.Number());

    glFrontFace(GL_CW);
    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDisable(GL_BLEND);
    if (shadows.IsOn) {
        shadows.Gather();
        std::vector<Batch*> casters = Of(Stratum::Shadow);
        for (const Batch* batch : casters) counts.Casters += int(batch->Seen.size());
        shadows.Begin();
        Strokes(painter, casters).Draw([](const Batch&) {});
        shadows.End();
    }

    into.Begin();
    Color background = camera.BendsWorld && Environment::Sky ? Environment::FogColor : camera.Background;
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    DrawSolids(painter);
    if (camera.BendsWorld) DrawSky(painter, camera, into);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawContacts(painter, camera);
    DrawBehind(painter);
    DrawSeeThrough(painter);
    DrawFlats(camera);
    into.Resolve();
}

} // namespace Vantor::Platform
