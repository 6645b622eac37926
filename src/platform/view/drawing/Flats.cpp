/*
 * Turns sprites, texts, lines, trails, particles and lens flares into triangles in one shared
 * vertex list. For the world, GatherFlats sorts and collects everything for a camera and sends it
 * once; DrawFlats then draws the first `hideable` vertices with the depth test as it stands, and
 * DrawFlatsAlwaysSeen draws the rest without it. DrawFlatOnCanvas clears and refills the same list
 * and buffer for a single component, so it must not come between GatherFlats and the two world
 * draws.
 */
#include "platform/view/drawing/Flats.h"

#include "platform/time/Clock.h"
#include "platform/ui/Sheet.h"
#include "platform/ui/TextShape.h"
#include "platform/view/Environment.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "platform/view/drawing/Particles.h"
#include "platform/view/drawing/Shaders.h"
#include "platform/view/drawing/Sheets.h"
#include "platform/view/drawing/World.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <vector>

namespace Vantor::Platform {

namespace {

std::vector<DrawVertex> vertices;
uint32_t hideable = 0; // how many of them the world may hide; they come first

// `from` colors the first two corners, `to` the last two.
void AddQuad(const std::array<Vector3, 4>& corners, Rect inSheet, Color from, Color to) {
    // Two triangles share the diagonal from corner 0 to corner 2. Corners have to go round the
    // quad in order; 0 to 1 is the picture's width and 1 to 2 its height.
    for (int corner : {0, 1, 2, 0, 2, 3}) {
        Vector2 uv = inSheet.Min + inSheet.Size * Vector2(corner == 1 || corner == 2 ? 1.0f : 0.0f, corner > 1 ? 1.0f : 0.0f);
        vertices.push_back({.Position = corners[corner], .Tint = Packed(corner > 1 ? to : from), .Uv = {uv}});
    }
}

std::vector<UiVertex> pieces; // one renderer's vertices in its own plane

// Moves the flat pieces into the world through the object's transform. The caller clears and fills
// `pieces` first.
void AddPieces(const Object& thing) {
    for (const UiVertex& piece : pieces)
        vertices.push_back({.Position = thing.PointToWorld({piece.Position.x, piece.Position.y, 0}),
            .Tint = Packed(piece.Tint),
            .Edge = piece.Edge,
            .Softness = piece.Softness,
            .Uv = piece.Uv});
}

// Applies "_Color" and "_Appear" of the renderer's material and overrides.
Color WithTint(const Renderer& renderer, Color color) {
    static const PropertyId ColorId = PropertyOf("_Color"), AppearId = PropertyOf("_Appear");
    // Values multiply and don't replace each other: an "_Appear" of 0.5 in the material and 0.5 in
    // the overrides leaves a quarter of the alpha.
    auto apply = [&](const PropertyValues& values) {
        if (values.Has(ColorId)) {
            Color tint = values.GetColor(ColorId);
            color = {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
        }
        if (values.Has(AppearId)) color.a *= values.Float(AppearId);
    };
    // Only the first material counts, and it may be missing or null.
    if (!renderer.Materials().empty() && renderer.Materials()[0]) apply(*renderer.Materials()[0]);
    apply(renderer.Overrides());
    return color;
}

// A rectangle without size: all corners read the same point of the sheet, so only the tint shows.
constexpr Rect OnlyTint{Sheet::White, Vector2(0)};

// A house or wall that has turned see-through would show its words in mirror writing.
bool IsBehind(Vector3 eye, const Object& picture) { return Dot(eye - picture.Position(), picture.Forward()) > 0; }

// Writes a sprite as two triangles around the object's origin and then cuts them to the filled
// part. Only painted sprites vanish from behind; others can be seen from both sides.
void Add(const SpriteRenderer& renderer, Vector3 eye) {
    if (!renderer.Shown || (renderer.IsPainted && IsBehind(eye, renderer.GetObject()))) return;
    const Sprite& sprite = *renderer.Shown;
    // Half the size in metres, with the margin on every side: 100 pixels with a margin of 2 at 100
    // pixels per unit give 0.52.
    Vector2 half = (sprite.PixelSize * 0.5f + Vector2(sprite.Margin)) / sprite.PixelsPerUnit;
    Color color = WithTint(renderer, renderer.Tint);
    pieces.clear();
    for (Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 0), Vector2(1, 1), Vector2(0, 1)})
        pieces.push_back(
            {.Position = (corner * 2 - Vector2(1)) * half, .Tint = color, .Uv = {sprite.InSheet.Min + sprite.InSheet.Size * corner}});
    CutToFilled(pieces, {-half, half * 2}, renderer.Filled, renderer.Direction);
    AddPieces(renderer.GetObject());
}

// Dims a color by the time of day, regardless of direction.
Color Lit(Color color) {
    Color light = Daylight(Environment::AmbientSky);
    // The root softens the dimming: a light of 0.25 still leaves half of the color. Light above 1
    // doesn't brighten it.
    auto lit = [](float own, float by) { return own * std::sqrt(std::min(1.0f, by)); };
    return {lit(color.r, light.r), lit(color.g, light.g), lit(color.b, light.b), color.a};
}

// Unlike sprites, all texts are left out from behind, painted or not. Only painted ones dim with
// the daylight; the others keep their full tint.
void Add(const WorldText& renderer, Vector3 eye) {
    if (IsBehind(eye, renderer.GetObject())) return;
    const Material* strokes = renderer.Materials().empty() ? nullptr : renderer.Materials()[0].get();
    pieces.clear();
    Color tint = WithTint(renderer, renderer.Tint);
    ShapeText(renderer.Text, renderer.Size, renderer.IsPainted ? Lit(tint) : tint, strokes, pieces);
    AddPieces(renderer.GetObject());
}

// One cross-section of a line or trail.
struct Joint {
    // Side reaches from the middle to one edge, so it is half the width long.
    Vector3 At, Side;
    Color Tint;
};

// Joins each cross-section to the one before it, with the colors blending between them. Fewer than
// two joints draw nothing.
void AddBand(const std::vector<Joint>& joints) {
    for (size_t i = 1; i < joints.size(); ++i) {
        const Joint &a = joints[i - 1], &b = joints[i];
        AddQuad({a.At - a.Side, a.At + a.Side, b.At + b.Side, b.At - b.Side}, OnlyTint, a.Tint, b.Tint);
    }
}

// Shared by lines and trails to reuse its memory; each clears it before filling it.
std::vector<Joint> joints;

void Add(const LineRenderer& renderer, Vector3 eye) {
    joints.clear();
    size_t count = renderer.Points.size();
    for (size_t i = 0; i < count; ++i) {
        Vector3 at = renderer.Points[i];
        // The direction runs from the previous point to the next, so that neighboring pieces share
        // an edge at a bend. At the ends the point itself stands in for the missing neighbor.
        Vector3 along = renderer.Points[std::min(i + 1, count - 1)] - renderer.Points[i > 0 ? i - 1 : 0];
        Color color = Lerp(renderer.From, renderer.To, float(i) / float(std::max<size_t>(1, count - 1)));
        // Being perpendicular to both the line and the view, the side turns the band's face
        // towards the eye.
        joints.push_back({at, Normalize(Cross(along, at - eye)) * (renderer.Width / 2), WithTint(renderer, color)});
    }
    AddBand(joints);
}

// Drawing a trail also moves it on: a step is recorded once the object is more than 15 cm from the
// last one, and steps older than the renderer's Time are dropped. Its sides follow the object's up
// direction, not the eye, so the band lies in the world like a track.
void Add(TrailRenderer& renderer, Vector3) {
    constexpr float StepLength = 0.15f; // metres
    const Object& object = renderer.GetObject();
    std::vector<TrailRenderer::Step>& steps = renderer.Steps;
    double now = Clock::Time();
    Vector3 at = object.Position();
    if (renderer.Emits && (steps.empty() || Distance(steps.back().At, at) > StepLength)) {
        Vector3 along = steps.empty() ? object.Forward() : at - steps.back().At;
        steps.push_back({at, Normalize(Cross(object.Up(), along)), now});
    }
    std::erase_if(steps, [&](const TrailRenderer::Step& step) { return now - step.Passed > renderer.Time; });

    joints.clear();
    for (const TrailRenderer::Step& step : steps) {
        // Runs from 0 for a new step to 1 for one about to be dropped; the lower limit avoids a
        // division by zero. Without color keys the trail is white and fades out evenly.
        float age = float(now - step.Passed) / std::max(renderer.Time, 0.001f);
        Color color = renderer.Colors.Keys.empty() ? Color{1, 1, 1, 1 - age} : renderer.Colors.At(age);
        joints.push_back({step.At, step.Side * (renderer.WidthFactor / 2), WithTint(renderer, color)});
    }
    // Steps lie up to 15 cm behind the object, so a last joint at its present position closes the
    // gap. Once it stops emitting, the trail stays where it is and ages away.
    if (renderer.Emits && !steps.empty()) {
        joints.push_back(joints.back());
        joints.back().At = at;
    }
    AddBand(joints);
}

void AddDisc(Vector3 middle, Quaternion turn, float half, Color color) { // soft, facing the eye
    for (Vector2 corner : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, -1), Vector2(1, 1), Vector2(-1, 1)})
        vertices.push_back({.Position = middle + turn * Vector3(corner.x * half, corner.y * half, 0),
            .Tint = Packed(color),
            .Edge = -1,
            .Uv = {Sheet::White, corner}});
}

// A band along halfLength whose width is turned towards the eye, from one end to the other in a
// single color.
void AddStreak(Vector3 middle, Vector3 eye, Vector3 halfLength, float width, Color color) {
    Vector3 side = Normalize(Cross(halfLength, middle - eye)) * (width / 2), start = middle - halfLength, end = middle + halfLength;
    AddQuad({start - side, start + side, end + side, end - side}, OnlyTint, color, color);
}

void Add(ParticleEffect& effect, const Camera& camera) {
    Vector3 eye = camera.GetObject().Position();
    Quaternion turn = camera.GetObject().Rotation();
    float stretch = effect.Look.Stretch, height = camera.PixelSize().y;
    // With a field of view of 60 degrees and 1080 pixels of height this is about 0.00107, so at 50
    // metres a pixel covers some 5 cm.
    float pixel = 2 * std::tan(camera.FieldOfView * ToRadians / 2) / height; // metres, at a distance of one
    for (const ParticleEffect::Particle& particle : effect.Flying()) {
        auto [at, size, color] = effect.See(particle);
        if (stretch > 1) { // one that is thinner than a pixel fades, or it would break into dots
            // The alpha falls by as much as the width was raised: a streak 2 cm wide drawn at 5 cm
            // keeps 40 % of it, and so about the same brightness overall.
            float distance = Distance(at, eye), width = StreakWidth(size, distance), drawn = std::max(width, pixel * distance);
            AddStreak(at, eye, Normalize(particle.Speed) * (size * stretch / 2), drawn, color.WithAlpha(color.a * width / drawn));
        } else {
            AddDisc(at, turn, size / 2, color);
        }
    }
}

// Finds the real type and calls the overload for it. An overload for a new type must be declared
// above this function, or the call in its branch would choose this one again and never end.
void Add(FlatRenderer& renderer, Vector3 eye) {
    if (auto* sprite = dynamic_cast<SpriteRenderer*>(&renderer)) Add(*sprite, eye);
    if (auto* text = dynamic_cast<WorldText*>(&renderer)) Add(*text, eye);
    if (auto* line = dynamic_cast<LineRenderer*>(&renderer)) Add(*line, eye);
    if (auto* trail = dynamic_cast<TrailRenderer*>(&renderer)) Add(*trail, eye);
}

// A lens flare is a small and a wide disc in the flare's direction.
void Add(const LensFlare& flare, const Camera& camera) {
    Vector3 eye = camera.GetObject().Position(), way = Normalize(flare.GetObject().Position() - eye);
    Quaternion turn = camera.GetObject().Rotation();
    // Just inside the far plane, so that it isn't clipped. The object's position gives only the
    // direction; since the discs grow with this distance, they look equally large however far away
    // the object is.
    float distance = camera.FarPlane * 0.95f;
    for (float width : {0.07f, 0.5f}) {
        float half = distance * width * flare.Scale / 2, strength = width < 0.1f ? 0.9f : 0.25f;
        Vector3 at = eye + way * distance;
        at.y += Bend::For(camera).At(eye, at); // the sky isn't bent
        AddDisc(at, turn, half, {1, 0.96f, 0.86f, Clamp01(flare.Intensity * strength)});
    }
}

// Sampler uniforms belong to the program in use, hence Use before they are set. Units 1 and 2 have
// to agree with where BindSheets puts the sheets.
const Program& MakeProgram() {
    ShaderText text = SheetShader(SheetLook::World);
    const Program& program = *new Program("flat", text.Vertex, text.Fragment);
    program.Use();
    glUniform1i(program.Place("pictures"), 1);
    glUniform1i(program.Place("glyphs"), 2);
    return program;
}

SheetVertices& Buffer() {
    static SheetVertices& buffer = *new SheetVertices;
    return buffer;
}

void Send() { Buffer().Send(vertices, {0, uint32_t(vertices.size())}); }

} // namespace

// Sets neither a program nor depth or culling, so these stay as the caller has them. A component
// that is neither a flat renderer nor a particle effect draws nothing.
void DrawFlatOnCanvas(Component& thing, const Camera& camera) {
    vertices.clear();
    if (auto* renderer = dynamic_cast<FlatRenderer*>(&thing)) Add(*renderer, camera.GetObject().Position());
    if (auto* effect = dynamic_cast<ParticleEffect*>(&thing)) Add(*effect, camera);
    if (vertices.empty()) return;
    Send();
    Buffer().Draw(0, uint32_t(vertices.size()));
}

void GatherFlats(const Camera& camera) {
    constexpr float LongestText = 20, Unreadable = 1 / 200.0f; // metres; a text smaller than this share of its distance is skipped

    struct Sight {
        int Order;
        float Distance;
        size_t Number; // keeps the sort stable
        FlatRenderer* Renderer;

        // False sorts before true, so those that the world may hide come first; then a lower
        // Order, then the greater distance. Number settles ties, as std::ranges::sort may swap
        // equals.
        auto Key() const { return std::tuple(Renderer->IsAlwaysSeen, Order, -Distance, Number); }
    };

    static std::vector<Sight> seen;
    seen.clear();
    Vector3 eye = camera.GetObject().Position(), forward = camera.GetObject().Forward();
    for (FlatRenderer* renderer : FlatRenderer::Active()) {
        if (renderer->IsOnCanvas() || !camera.Shows(*renderer)) continue;
        Vector3 way = renderer->GetObject().Position() - eye;
        float distance = way.Length();
        auto* text = dynamic_cast<const WorldText*>(renderer);
        // A text of half a metre is skipped beyond 100 metres. One behind the eye is kept up to 20
        // metres back, since a long text may still reach into view.
        if (text && (text->Size < distance * Unreadable || Dot(way, forward) < -LongestText)) continue;
        seen.push_back({renderer->Order, distance, seen.size(), renderer});
    }
    std::ranges::sort(seen, {}, &Sight::Key);
    vertices.clear();
    auto always = std::ranges::find_if(seen, [](const Sight& sight) { return sight.Renderer->IsAlwaysSeen; });
    for (const Sight& sight : std::ranges::subrange(seen.begin(), always)) Add(*sight.Renderer, eye);
    // Particles and flares don't take part in the sort: they follow all the sorted flats that can
    // be hidden, and so are drawn over them.
    for (ParticleEffect* effect : ParticleEffect::Active())
        if (!effect->Look.IsBox && !effect->IsOnCanvas() && camera.Shows(*effect)) Add(*effect, camera);
    for (const LensFlare* flare : LensFlare::Active())
        if (camera.BendsWorld) Add(*flare, camera);
    // Must be taken here, after the last thing that can be hidden and before the first that is
    // always seen; both draw calls split the buffer at this number.
    hideable = uint32_t(vertices.size());
    for (const Sight& sight : std::ranges::subrange(always, seen.end())) Add(*sight.Renderer, eye);
    if (!vertices.empty()) Send();
}

static void DrawPart(uint32_t first, uint32_t count) {
    if (!count) return;
    static const Program& program = MakeProgram();
    program.Use();
    BindSheets();
    // Bands and sprites can be seen from either side, so culling is off. They don't write depth,
    // or a see-through edge would hide what is drawn later behind it. Both are turned on again for
    // whatever follows.
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
    Buffer().Draw(first, count);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
}

void DrawFlats() { DrawPart(0, hideable); }

void DrawFlatsAlwaysSeen() {
    glDisable(GL_DEPTH_TEST);
    DrawPart(hideable, uint32_t(vertices.size()) - hideable);
    glEnable(GL_DEPTH_TEST);
}

} // namespace Vantor::Platform
