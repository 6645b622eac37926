/*
 * Draws the 3D world as one camera sees it, and single models on canvases. DrawWorld empties the
 * batches, lets Gather cull the stage's things into their Seen lists, and fills the frame block;
 * then the shadow map, solids, sky, ground shades, silhouettes, glass and flats are drawn from
 * these lists, in an order that the depth and stencil buffers depend on. The passes share one
 * WorldPainter, whose instance buffer and list of chosen batches are overwritten again and again,
 * so each pass has to be finished before the next begins. Passes also restore the GL state they
 * change, because later ones rely on it.
 */
#include "platform/view/drawing/World.h"

#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Flats.h"
#include "platform/view/drawing/GroundShades.h"
#include "platform/view/drawing/Medley.h"
#include "platform/view/drawing/Particles.h"
#include "platform/view/drawing/Shadows.h"
#include "platform/view/drawing/Sky.h"
#include "platform/view/drawing/Stage.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <span>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr float FarAway = 24; // metres beyond which the far meshes are used
constexpr float CoarseFrom = 13, Vast = 70; // metres: the lowest quality uses coarse meshes further away, and for the land itself
// Gather indexes both tables with a quality from 0 to 2, so each needs three entries. A moving
// mesh with a radius of 0.5 m is dropped beyond 40, 55 or 75 m, but scenery of that size beyond
// 22.5 m at the lowest quality.
constexpr float TooSmall[] = {1 / 80.0f, 1 / 110.0f, 1 / 150.0f}; // by quality: a mesh smaller than this share of its distance is skipped
constexpr float TooSmallScenery[] = {1 / 45.0f, 1 / 110.0f, 1 / 150.0f}; // the same for what never moves
constexpr float LowestGround = -2; // metres: the sea

// Reset at the start of each DrawWorld, so with several cameras it tells only of the last one
// drawn.
DrawCounts counts;

struct WorldPainter {
    std::vector<Program> Solid, Together; // by Look; compiled up front, because compiling one takes longer than a frame
    StreamBuffer Frame{GL_UNIFORM_BUFFER}, Instances{GL_ARRAY_BUFFER};
    // Scratch space for Strokes, kept here so that its memory is reused from pass to pass.
    std::vector<Instance> Packed;
    // The one list that Of fills and hands out.
    std::vector<Batch*> Chosen;

    WorldPainter() {
        for (int look = 0; look < Looks; ++look) {
            ShaderText text = SolidShader(Look(look));
            Solid.emplace_back("solid", text.Vertex, text.Fragment);
        }
        // DrawSolids indexes Together by the look itself, so SharingLooks must name the first
        // looks in the order of their enum, without gaps. Look::Plain has to be among them, for
        // the glass.
        for (Look look : SharingLooks) {
            ShaderText text = SolidShader(look, true);
            Together.emplace_back("together", text.Vertex, text.Fragment);
        }
    }

    const Program& For(Look look) const { return Solid[size_t(look)]; }
};

// The first call compiles the programs, so it needs a current GL context.
WorldPainter& TheWorldPainter() {
    static WorldPainter& painter = *new WorldPainter; // never freed: the GL context ends with the program
    return painter;
}

const PropertyId BendAmount = PropertyOf("_BendAmount"), BendPower = PropertyOf("_BendPower"), InteriorShareId = PropertyOf("_Interior");

using Numbers = std::array<float, 4>;

// The block that all shaders read.
struct FrameValues {
    // The struct is uploaded byte for byte, so its order and sizes must match the block in the
    // shaders.
    Matrix4 ToClip, ToShadow;
    // The fourth numbers carry extras: the bend's amount in Eye and its power in SunColor, the
    // shadow's strength in Sun, the interior share in Sky, the wetness in Equator, the quality in
    // Ground and the fog's switch in Fog. FogRange holds the start, one over the length, and the
    // time.
    Numbers Eye{}, Sun{}, SunColor{}, Sky{}, Equator{}, Ground{}, Fog{}, FogRange{};
};

// Squaring roughly turns a screen color into linear light, which can be added up. The strength is
// applied after it: 0.5 at strength 2 gives 0.25 * 2 = 0.5. The fourth number becomes 0, so
// callers must set theirs afterwards.
Numbers Squared(Color color, float strength = 1) {
    return {color.r * color.r * strength, color.g * color.g * strength, color.b * color.b * strength, 0};
}

// Meshes on canvases have a fixed light of their own, from the upper left behind the camera.
FrameValues ValuesForCanvas(const Camera& camera, const Matrix4& toClip) {
    // Numbers that are not set below stay zero, which leaves the fog off; the zeros in Eye and Sun
    // do the same for bend and shadow.
    FrameValues values{toClip};
    Vector3 eye = camera.GetObject().Position(), way = camera.GetObject().Rotation() * Normalize(Vector3(0.5f, -0.7f, 0.6f));
    values.Eye = {eye.x, eye.y, eye.z, 0};
    values.Sun = {way.x, way.y, way.z, 0};
    values.SunColor = {1.2f, 1.1f, 0.95f, 1};
    values.Sky = {0.6f, 0.62f, 0.7f, 0}, values.Equator = {0.5f, 0.5f, 0.55f, 0}, values.Ground = {0.35f, 0.33f, 0.35f, 0};
    return values;
}

FrameValues ValuesFor(const Camera& camera, Bend bend, const ShadowView& shadows) {
    // A camera that draws into a target without bending the world gets the canvas light, so
    // neither weather nor time of day shows in its picture.
    bool isPreview = camera.Target() && !camera.BendsWorld;
    if (isPreview) return ValuesForCanvas(camera, camera.Projection() * camera.WorldToCamera());
    FrameValues values{camera.Projection() * camera.WorldToCamera(), shadows.ToMap};
    Vector3 eye = camera.GetObject().Position();
    values.Eye = {eye.x, eye.y, eye.z, bend.Amount};
    // Without a sun both its direction and its color stay zero, and only the ambient light is
    // left.
    if (Light* sun = Light::Sun()) {
        Vector3 way = sun->GetObject().Forward();
        values.Sun = {way.x, way.y, way.z, shadows.IsOn ? shadows.Strength * sun->ShadowStrength : 0};
        values.SunColor = Squared(sun->Tint, sun->Intensity);
    }
    // Has to follow the sun's color, since Squared would overwrite it with 0. The same holds for
    // the fourth numbers below.
    values.SunColor[3] = bend.Power;
    values.Sky = Squared(Environment::AmbientSky);
    values.Sky[3] = ShaderGlobals::Values().Float(InteriorShareId);
    values.Equator = Squared(Environment::AmbientEquator);
    values.Equator[3] = Wetness(camera);
    values.Ground = Squared(Environment::AmbientGround);
    values.Ground[3] = float(Graphics::Quality());
    Color fog = Environment::FogColor;
    values.Fog = {fog.r, fog.g, fog.b, Environment::FogOn && camera.BendsWorld ? 1.0f : 0.0f};
    // The shader can multiply by the inverse instead of dividing: fog from 20 to 70 m gives 0.02.
    // The minimum of 0.01 also covers an end that does not lie beyond the start.
    values.FogRange = {Environment::FogStart, 1 / std::max(0.01f, Environment::FogEnd - Environment::FogStart), float(Clock::Time())};
    return values;
}

// Culls the meshes, and adds the visible ones to their batches.
void Gather(const Camera& camera, Bend bend) {
    std::array<Plane, 6> planes = PlanesOf(camera.CullingMatrix());
    Vector3 eye = camera.GetObject().Position();
    std::vector<Batch>& batches = Stage::Batches();
    // In a hurry the best quality is out of reach, for maps and portraits too.
    int most = Graphics::IsInAHurry() ? 1 : 2;
    int quality = camera.BendsWorld ? std::clamp(Environment::Quality, 0, most) : most; // maps and portraits keep their details
    // Along the diagonals the ground falls a little faster.
    Bend::Edge horizon = Bend{bend.Amount * 1.06f, bend.Power}.Horizon(eye.y - LowestGround);
    for (const Stage::Thing& thing : Stage::Things()) {
        // Things on canvases have no layer bit and drop out here, whatever the camera's layers
        // are. That also keeps countr_zero below from returning 32 as an index.
        if (!(thing.Layer & camera.Layers)) continue;
        // The distance to the near side of the sphere. It is negative when the eye is inside, so
        // neither of the next two tests can then drop the mesh.
        float toMiddle = Distance(thing.Middle, eye), distance = toMiddle - thing.Radius;
        // The layer's bit becomes its index: 8 gives 3. A cull distance of 0 means that the far
        // plane decides.
        float reach = camera.CullDistances[std::countr_zero(thing.Layer)];
        if (distance > (reach > 0 ? reach : camera.FarPlane) ||
            thing.Radius < distance * (thing.Moves ? TooSmall : TooSmallScenery)[quality])
            continue;
        // The shaders receive the same bend, so the sphere has to sink by as much before it is
        // tested against the flat planes. Otherwise distant meshes would be culled by where they
        // stood before the bend.
        Vector3 middle = thing.Middle;
        float fall = bend.At(eye, middle);
        middle.y -= fall;
        // Skips meshes that the bend hides behind the horizon.
        if (horizon.Away > 0 && distance > horizon.Away && thing.Top - fall < eye.y - horizon.Slope * toMiddle) continue;
        if (IsOutside(planes, middle, thing.Radius)) continue;
        // Must come before the passes are read, because a changed material can put them into other
        // batches. Only meshes that passed the culling pay for it.
        Stage::Refresh(*thing.Drawn);
        ++counts.Things;
        for (DrawnMesh::Pass& pass : thing.Drawn->Passes) {
            // Distance counts from the near side: a mesh of radius 10 whose middle is 30 m away is
            // at 20 m. It keeps its near batch, except at quality 0, where 20 exceeds 13 and the
            // coarse one is taken.
            int fitting = quality == 0 && (distance > CoarseFrom || thing.Radius > Vast) ? pass.CoarseBatch
                          : distance > FarAway                                           ? pass.FarBatch
                                                                                         : pass.Batch;
            // Keeps a pointer into the mesh's Passes, so these must not be reallocated until the
            // frame is drawn.
            batches[fitting].Seen.push_back({toMiddle, &pass.Thing});
        }
    }
}

// Uploads the instances of some batches into one buffer, and draws the batches in order.
class Strokes {
public:
    // The upload happens here, and Draw may then run several times on it. The buffer belongs to
    // the painter, so a second Strokes replaces the instances of the first; finish with one before
    // making the next.
    Strokes(WorldPainter& painter, std::span<Batch* const> batches) : _painter(painter), _batches(batches) {
        painter.Packed.clear();
        for (Batch* batch : _batches)
            for (const Batch::Sight& sight : batch->Seen) painter.Packed.push_back(*sight.Thing);
        if (!painter.Packed.empty()) painter.Instances.Fill(painter.Packed.data(), painter.Packed.size() * sizeof(Instance));
    }

    // Calls prepare before each batch, to set its program or state. Instances lie in the order of
    // the batches, so after batches of 3 and 5 a third one starts at byte 8 * sizeof(Instance).
    // The batches and their Seen lists must be unchanged since the constructor.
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
    WorldPainter& _painter;
    // Only a view: the caller's list has to outlive it.
    std::span<Batch* const> _batches;
};

std::vector<Batch*>& Of(Stratum when) { // valid until the next call
    std::vector<Batch*>& found = TheWorldPainter().Chosen;
    found.clear();
    // The list points into the stage's vector, so no batch may be added while it is in use. Empty
    // batches are left out, which lets callers read Seen.front().
    for (Batch& batch : Stage::Batches())
        if (batch.When == when && !batch.Seen.empty()) found.push_back(&batch);
    return found;
}

// Meshes with few instances in view share their calls. The other batches stay in the list.
template <class F> void DrawTogether(const Program& program, std::vector<Batch*>& batches, F isMeant) {
    // Moves the batches that can share to the end, and returns that end. The order of the rest is
    // lost, so a caller that needs one has to sort afterwards.
    auto few = std::ranges::partition(batches, [&](const Batch* batch) { return !isMeant(*batch) || !Medley::Takes(*batch); });
    program.Use();
    // Draw's result is cut off the end of the list, so the batches it counts as drawn must be the
    // last ones of its span.
    batches.resize(batches.size() - Medley::Draw(few));
}

void DrawSolids(WorldPainter& painter) {
    std::vector<Batch*>& batches = Of(Stratum::Solid);
    // Seen.front() is then the nearest instance, on which the sorting of batches below relies.
    for (Batch* batch : batches) std::ranges::sort(batch->Seen, {}, &Batch::Sight::Distance); // so hidden pixels cost little
    auto cullFor = [](Look look) { // a foot is open at the top, so its inner sides show
        look == Look::Foot ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        // Marks are drawn inside out: only the sides facing away from the camera show.
        glCullFace(look == Look::Mark ? GL_FRONT : GL_BACK);
    };
    for (Look look : SharingLooks) {
        cullFor(look);
        DrawTogether(painter.Together[size_t(look)], batches, [&](const Batch& batch) { return batch.Drawn == look; });
    }
    // This puts streets late, since their middle is far away; by then much of them is covered.
    std::ranges::sort(batches, {}, [](const Batch* batch) { return batch->Seen.front().Distance; });
    Strokes(painter, batches).Draw([&](const Batch& batch) {
        painter.For(batch.Drawn).Use();
        cullFor(batch.Drawn);
    });
    // Later passes expect culling to be on, with back sides culled.
    cullFor(Look::Plain);
}

// A box or a pane or two of glass: too simple to hide parts of itself.
bool IsSinglePane(const Batch& batch) {
    // Room for 24 triangles, twice the 12 of a box. If the mesh is gone, the answer is no, and the
    // batch gets the depth pass that works for any shape.
    constexpr size_t MostCorners = 3 * 24;
    std::shared_ptr<Mesh> mesh = batch.Buffer->Source();
    return mesh && mesh->Parts.size() == 1 && mesh->Parts[0].size() <= MostCorners && batch.Drawn == Look::Plain;
}

// A see-through house fills the depth buffer. So sprites and texts that may stand behind it are drawn here, before it.
void DrawFlatsBehindGlass(WorldPainter& painter) {
    std::vector<Batch*>& batches = Of(Stratum::SeeThrough);
    // Flat looks write no depth in DrawSeeThrough, so they cannot hide a sprite that is drawn
    // later.
    std::erase_if(batches, [](const Batch* batch) { return batch->Drawn == Look::Flat; });
    if (batches.empty()) return;
    // The glass first leaves only a 1 in the stencil, without color or depth. The depth test still
    // applies, so glass behind a solid wall leaves no mark.
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_ALWAYS, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glDepthMask(GL_FALSE);
    DrawTogether(painter.Together[size_t(Look::Plain)], batches, [](const Batch&) { return true; });
    painter.For(Look::Plain).Use();
    Strokes(painter, batches).Draw([](const Batch&) {});
    glDepthMask(GL_TRUE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // From here on, only pixels covered by glass are drawn. DrawWorld calls DrawFlats again after
    // the glass, for the rest of the screen.
    glStencilFunc(GL_EQUAL, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    DrawFlats();
    glDisable(GL_STENCIL_TEST);
}

// Draws depth first and then color, so that a house's back does not show through its front.
void DrawSeeThrough(WorldPainter& painter) {
    std::vector<Batch*>& batches = Of(Stratum::SeeThrough);
    for (Batch* batch : batches) std::ranges::sort(batch->Seen, std::greater(), &Batch::Sight::Distance);
    // The lists were just sorted with the farthest instance first, so batches are ordered by their
    // farthest one.
    std::ranges::sort(batches, std::greater(), [](const Batch* batch) { return batch->Seen.front().Distance; });
    for (Batch*& batch : batches) {
        // One batch at a time, because its depth has to be complete before its color, and its
        // color before a nearer batch.
        Strokes strokes(painter, {&batch, 1});
        bool isFlat = batch->Drawn == Look::Flat;
        painter.For(batch->Drawn).Use();
        if (isFlat) {
            glDisable(GL_CULL_FACE);
            // A flat look shows from both sides and must not hide what is drawn after it.
            glDepthMask(GL_FALSE);
        } else if (!IsSinglePane(*batch)) {
            // Lays down the depth of the nearest surfaces alone. The color pass then repeats the
            // same geometry, and GL_LEQUAL lets just those surfaces through.
            glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
            strokes.Draw([](const Batch&) {});
            glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        }
        strokes.Draw([](const Batch&) {});
        glEnable(GL_CULL_FACE);
        glDepthMask(GL_TRUE);
    }
}

void DrawBehind(WorldPainter& painter) {
    const std::vector<Batch*>& batches = Of(Stratum::Behind);
    if (batches.empty()) return;
    // Reversed, the test passes only where something nearer is already drawn. This has to run
    // after the solids, and before the see-through houses write their depth. Writing depth is off,
    // as it would push the walls' depth back.
    glDepthFunc(GL_GREATER);
    glDepthMask(GL_FALSE);
    Strokes(painter, batches).Draw([&](const Batch& batch) { painter.For(batch.Drawn).Use(); });
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
}

} // namespace

// The normals point inwards and must have length 1. A sphere of radius 2 is outside at -3 from a
// plane but kept at -1. Near a corner of the view it may be kept though it is not visible, which
// costs a little drawing but loses nothing.
bool IsOutside(const std::array<Plane, 6>& view, Vector3 middle, float radius) {
    return std::ranges::any_of(view, [&](const Plane& side) { return Dot(side.Normal, middle) + side.Distance < -radius; });
}

Bend Bend::For(const Camera& camera) {
    if (!camera.BendsWorld || !ShaderGlobals::HasKeyword("_WORLDBEND")) return {};
    const PropertyValues& globals = ShaderGlobals::Values();
    return {globals.Float(BendAmount), globals.Float(BendPower)};
}

// How far a point sinks, from its distances along x and z; its height plays no part. With amount
// 0.001 and power 2, a point 30 m and 40 m away sinks by 0.001 * (900 + 1600) = 2.5 m.
float Bend::At(Vector3 eye, Vector3 point) const {
    if (Amount == 0) return 0;
    return Amount * (std::pow(std::abs(point.x - eye.x), Power) + std::pow(std::abs(point.z - eye.z), Power));
}

// Finds where the line of sight just touches the bent ground, which is where (height + Amount *
// d^Power) / d is smallest. From 10 m up, with amount 0.001 and power 2, that is 100 m away, and
// the line falls by 0.1 + 0.1 = 0.2 per metre. Power must be above 1. At or below ground level
// there is no edge, and Gather skips its test.
Bend::Edge Bend::Horizon(float height) const {
    if (Amount == 0 || height <= 0) return {};
    float away = std::pow(height / ((Power - 1) * Amount), 1 / Power);
    return {away, height / away + Amount * std::pow(away, Power - 1)};
}

// Adds the lights squared, like Squared does, and takes no root, so the result is linear and may
// exceed 1. Ambient 0.5 with a sun of 0.8 at intensity 1 gives 0.25 + 0.64 / 2 = 0.57. Without a
// sun only the ambient part remains.
Color Daylight(Color ambient) {
    const Light* sun = Light::Sun();
    Color shine = sun ? sun->Tint : Color{0, 0, 0, 1};
    float strength = sun ? sun->Intensity / 2 : 0;
    auto sum = [&](float around, float direct) { return around * around + direct * direct * strength; };
    return {sum(ambient.r, shine.r), sum(ambient.g, shine.g), sum(ambient.b, shine.b), 1};
}

const DrawCounts& LastCounts() { return counts; }

void DrawOnCanvas(MeshRenderer& model, const Camera& camera, const Matrix4& toClip) {
    WorldPainter& painter = TheWorldPainter();
    DrawnMesh* drawn = Stage::Find(model);
    if (!drawn) return;
    FrameValues values = ValuesForCanvas(camera, toClip);
    // Overwrites the block that DrawWorld uses as well; each fills it anew before drawing.
    painter.Frame.Fill(&values, sizeof values);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, painter.Frame.Number());
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    // Puts the model in front of whatever was drawn before it, while its own parts still hide each
    // other.
    glClear(GL_DEPTH_BUFFER_BIT);
    for (const DrawnMesh::Pass& pass : drawn->Passes) {
        const Batch& batch = Stage::Batches()[pass.Batch];
        painter.For(batch.Drawn).Use();
        glCullFace(batch.Drawn == Look::Mark ? GL_FRONT : GL_BACK);
        painter.Instances.Fill(&pass.Thing, sizeof pass.Thing);
        batch.Buffer->Draw(batch.Part, 0, 1);
    }
    // Leaves depth test and culling off, in contrast to DrawWorld.
    glCullFace(GL_BACK);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

void DrawWorld(Camera& camera, Target& into) {
    // Comes first, so that whatever the listeners move or change is still culled and drawn in this
    // frame.
    Camera::BeforeDrawing.Raise(camera);
    WorldPainter& painter = TheWorldPainter();
    counts = {};
    // The old sights point into passes that may be gone by now, so they are dropped before
    // anything reads them.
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
        std::vector<Batch*>& casters = Of(Stratum::Shadow);
        // Counted now, because DrawTogether shortens the list.
        for (const Batch* batch : casters) counts.Casters += int(batch->Seen.size());
        shadows.Begin();
        DrawTogether(shadows.Shader(true), casters, [](const Batch&) { return true; });
        shadows.Shader(false).Use();
        Strokes(painter, casters).Draw([](const Batch&) {});
        shadows.End();
    }

    // The target is bound only after the shadow map is done.
    into.Begin();
    Color background = camera.BendsWorld && Environment::Sky ? Environment::FogColor : camera.Background;
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    DrawSolids(painter);
    if (camera.BendsWorld) DrawSky(camera, bend.Horizon(camera.GetObject().Position().y).Slope, into);
    glEnable(GL_BLEND);
    // Alpha gets factors of its own, so that the target collects coverage: 0.5 drawn over 0 leaves
    // 0.5, where the color's factors would leave 0.25.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawGroundShades(camera);
    DrawBehind(painter);
    // Must precede both calls that draw flats: the one behind the glass and the one after it.
    GatherFlats(camera);
    DrawFlatsBehindGlass(painter);
    DrawSeeThrough(painter);
    DrawFlats();
    DrawFlatsAlwaysSeen();
    into.Resolve();
}

} // namespace Vantor::Platform
