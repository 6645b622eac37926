/*
 * Keeps the list of all meshes to draw and groups their passes into batches that share mesh, part,
 * look and stratum. Enter adds a renderer and Touch marks it as changed; Things works off the
 * marks before it hands out the list, and Refresh catches changed values of a single one.
 * BuildPasses turns materials into packed instances and takes batches for them, which GiveBack
 * returns; Place then writes where they stand. The lists are shared without locks, so the calls
 * belong on one thread.
 */
#include "platform/view/drawing/Stage.h"

#include "platform/animation/Animator.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/view/Shapes.h"
#include "platform/view/SimpleShapes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <utility>

namespace Vantor::Platform {

namespace {

// Densely packed: each entry's Drawn->Number is its own index here.
std::vector<Stage::Thing> things;
// TouchedAt is the index in here, or -1 for those not waiting.
std::vector<DrawnMesh*> touched;
// Passes refer to batches by index, so entries are not erased but reused by way of freeBatches.
std::vector<Batch> batches;
std::vector<int> freeBatches;

using BatchKey = std::tuple<const Mesh*, int, Look, Stratum>;
std::map<BatchKey, int> batchNumbers; // of the batches in use

BatchKey KeyOf(const Batch& batch) { return {batch.Shape, batch.Part, batch.Drawn, batch.When}; }

// Weak, so that this map keeps no buffer alive; the batches hold them.
std::map<const Mesh*, std::weak_ptr<MeshBuffer>> buffers;

const PropertyId ColorId = PropertyOf("_Color"), AddColorId = PropertyOf("_AddColor"), ShineId = PropertyOf("_BlinkAmount"),
                 SkinId = PropertyOf("_SkinColor"), HairId = PropertyOf("_HairColor"), LightsId = PropertyOf("_Lights"),
                 TransparencyId = PropertyOf("_Transparency"), InteriorId = PropertyOf("_Interior"), AngleId = PropertyOf("_AddAngle"),
                 AxisId = PropertyOf("_RotationAxis"), ProgressId = PropertyOf("_Progress"), AppearId = PropertyOf("_Appear"),
                 ShadowId = PropertyOf("_Shadow"), FootId = PropertyOf("_Foot");

std::shared_ptr<MeshBuffer> BufferOf(const std::shared_ptr<Mesh>& mesh) {
    auto known = buffers.find(mesh.get());
    std::shared_ptr<MeshBuffer> buffer = known == buffers.end() ? nullptr : known->second.lock();
    if (buffer && buffer->Source() == mesh) return buffer; // and not an earlier mesh at the same address
    std::erase_if(buffers, [](const auto& entry) { return entry.second.expired(); }); // meshes come and go in play
    buffers[mesh.get()] = buffer = std::make_shared<MeshBuffer>(mesh);
    return buffer;
}

void GiveBack(int number) {
    if (number < 0) return;
    Batch& batch = batches[number];
    // Users counts each number that a pass holds, so a batch ends with its last pass.
    if (--batch.Users > 0) return;
    // Just the buffer goes. The fields of the key stay, as KeyOf reads them next.
    batch.Buffer.reset();
    auto known = batchNumbers.find(KeyOf(batch));
    if (known != batchNumbers.end() && known->second == number) batchNumbers.erase(known); // not that of a later mesh at the same address
    freeBatches.push_back(number);
}

// Clearing the passes makes a second call harmless, as no number can be returned twice.
void GiveBack(DrawnMesh& drawn) {
    for (const DrawnMesh::Pass& pass : drawn.Passes) {
        GiveBack(pass.Batch);
        GiveBack(pass.FarBatch);
        GiveBack(pass.CoarseBatch);
        GiveBack(pass.ShadowBatch);
    }
    drawn.Passes.clear();
}

// Rounds each channel to a byte and drops alpha. The default skin color gives the bytes 212, 148
// and 107, so 212 * 65536 + 148 * 256 + 107 = 13931627, which is below 2^24 and therefore exact.
float AsNumber(Color color) { // 24 bits fit into a float
    auto byte = [](float share) { return std::floor(Clamp01(share) * 255 + 0.5f); };
    return byte(color.r) * 65536 + byte(color.g) * 256 + byte(color.b);
}

// The named values of one pass. The renderer's overrides win over the material's.
struct Values {
    // References: the renderer's overrides and the material must outlive this.
    const PropertyValues &Own, &Shared;

    const PropertyValues& From(PropertyId id) const { return Own.Has(id) ? Own : Shared; }

    bool Has(PropertyId id) const { return Own.Has(id) || Shared.Has(id); }

    float Float(PropertyId id, float otherwise = 0) const { return Has(id) ? From(id).Float(id) : otherwise; }

    Color GetColor(PropertyId id, Color otherwise) const { return Has(id) ? From(id).GetColor(id) : otherwise; }

    // Has no fallback of its own: if neither side has the value, the material's answer counts.
    Vector3 Vector(PropertyId id) const { return From(id).Vector(id); }
};

constexpr Color White{1, 1, 1, 1}, Skin{0.83f, 0.58f, 0.42f, 1}, Hair{0.25f, 0.16f, 0.12f, 1};

constexpr float AtNight = -1; // lamps without "_Lights" shine at night

struct Family {
    std::string_view Name;
    Look Drawn;
    bool IsGround = false;
};

// Plain must stay first: materials without a family name and those with an unknown one fall back
// to the first entry.
constexpr Family Families[] = {{"Plain", Look::Plain}, {"Wall", Look::Wall}, {"Ground", Look::Plain, true}, {"Paint", Look::Paint},
    {"Water", Look::Water, true}, {"Flat", Look::Flat}, {"Mark", Look::Mark}};

const Family* FindFamily(const Material& material) { // null if it is not a family for meshes
    if (material.Family.empty()) return Families;
    const Family* found = std::ranges::find(Families, material.Family, &Family::Name);
    return found == std::end(Families) ? nullptr : found;
}

// The first one set wins, Joint before Patch before Stripe. Fill relies on this, as it reads the
// chosen optional without a test.
Look PatternOf(const MaterialConfig& written) {
    if (written.Joint) return Look::Laid;
    if (written.Patch) return Look::Soil;
    return written.Stripe ? Look::Striped : Look::Plain;
}

// Leaves out "_Appear", so that BuildPasses can tell a see-through material from one that is just
// fading in. An alpha of 0.8 with a transparency of 0.5 gives 0.4.
float OpacityOf(const Values& values) { return values.GetColor(ColorId, White).a * (1 - values.Float(TransparencyId)); }

// Packs the values into an instance, in the layout that each look's shader expects.
void Fill(Instance& thing, Look look, bool isGround, const MaterialConfig& written, const Values& values) {
    Color color = values.GetColor(ColorId, White);
    float alpha = OpacityOf(values) * values.Float(AppearId, 1);
    // Squaring roughly turns screen colors into linear light: 0.5 becomes 0.25. Flat and Mark put
    // the plain color back below.
    thing.Tint = {color.r * color.r, color.g * color.g, color.b * color.b, alpha};
    Color add = values.GetColor(AddColorId, {0, 0, 0, 1});
    float shine = values.Float(ShineId);
    // Striped, Laid, Soil, Water, Wall and Paint overwrite this with numbers of their own, so the
    // added color and the shine don't reach them.
    thing.More = {add.r * add.r + shine, add.g * add.g + shine, add.b * add.b + shine, 0};
    float ground = isGround ? 1 : 0, second = AsNumber(written.Second.value_or(color.Shaded(0.94f)));
    switch (look) {
    case Look::Plain:
    case Look::Foot:
        // The last number of More stays 0 here; for a foot, BuildPasses then stores the foot's
        // height in it.
        thing.Values = {
            AsNumber(values.GetColor(SkinId, Skin)), AsNumber(values.GetColor(HairId, Hair)), values.Float(LightsId, AtNight), ground};
        break;
    case Look::Striped:
        // Reads Stripe without a test, since PatternOf picks this look only where it is set. The
        // same goes for Joint and Patch below.
        thing.Values = {second, *written.Stripe, 0, ground};
        thing.More = {written.Share, 0, 0, 0};
        break;
    case Look::Laid:
        thing.Values = {second, *written.Joint, written.Border, ground};
        thing.More = {float(written.Bond), written.Variety, written.Wear, ground};
        break;
    case Look::Soil:
        thing.Values = {second, *written.Patch, 0, ground};
        // -1 says that there is no verge; AsNumber gives no negative numbers.
        thing.More = {float(written.Soil), written.Verge ? AsNumber(*written.Verge) : -1, written.Wear, 0};
        break;
    case Look::Water: {
        Vector3 land = written.Land / 2, beach = written.Beach / 2, beachAt = written.BeachAt;
        thing.Values = {second, land.x, land.z, ground};
        thing.More = {beachAt.x, beachAt.z, beach.x, beach.z};
        break;
    }
    case Look::Wall:
        thing.Values = {AsNumber(written.Second.value_or(color.Shaded(0.8f))), written.Column, values.Float(InteriorId), written.Shop};
        thing.More = {written.Joint.value_or(0), 0, 0, 0};
        break;
    case Look::Paint: {
        Vector3 axis = values.Vector(AxisId);
        thing.Values = {
            AsNumber(values.GetColor(SkinId, Skin)), AsNumber(values.GetColor(HairId, Hair)), values.Float(LightsId, AtNight), 0};
        thing.More = {axis.x, axis.y, axis.z, values.Float(AngleId)};
        break;
    }
    case Look::Flat:
        thing.Tint = {color.r, color.g, color.b, alpha};
        thing.Values = {values.Float(ProgressId, 1), 0, 0, 0};
        break;
    case Look::Mark:
        thing.Tint = {color.r, color.g, color.b, alpha};
        // BuildPasses reads the push back from here: a negative one puts the mark in the stratum
        // Behind.
        thing.Values = {written.Width.value_or(0.075f), written.Push, 0, 0};
        break;
    }
}

// The bend moves only vertices, so large boxes of ground and houses are subdivided every few metres.
std::shared_ptr<Mesh> FitForBend(const std::shared_ptr<Mesh>& mesh, Vector3 size, Look look, bool isCoarse = false) {
    static const std::shared_ptr<Mesh> plain = ShapeNamed("Box"), bevelled = ShapeNamed("BevelledBox");
    // Compares by identity, so only these two shared shapes are ever cut; all others come back as
    // they are.
    if (mesh != plain && mesh != bevelled) return mesh;
    bool isPaint = size.y < 0.1f; // it lies on the ground, and would vanish in it sooner
    float uncut = isPaint ? 3 : 5;
    constexpr int most = 32;
    // 5 m stay whole, 12 m become 4 cells of 3 m, 48 m become 16, and anything longer 32. Paint is
    // already cut above 3 m.
    auto cells = [&](float length) { return length <= uncut ? 1 : length <= 20 ? 4 : length <= 48 ? 16 : most; };
    int x = cells(size.x), z = cells(size.z);
    // The smaller count is 32 only when both sides are longer than 48 m, so long narrow boxes keep
    // their cells.
    if (isCoarse && std::min(x, z) == most) x = z = most / 2; // the land itself, which lies below everything else
    // Tall walls get the house form of the box even where nothing needs cutting.
    bool isHouse = look == Look::Wall && size.y > 3;
    if (x * z == 1 && !isHouse) return mesh;
    return isPaint ? CutSheet(x, z) : CutBox(x, z, isHouse);
}

// Prefers the coarse form, then the far one, then the mesh itself, so the result is not null.
std::shared_ptr<Mesh> Simplest(const std::shared_ptr<Mesh>& mesh) {
    std::shared_ptr<Mesh> coarse = CoarseForm(*mesh);
    return coarse ? coarse : mesh->Far ? mesh->Far : mesh;
}

void BuildPasses(DrawnMesh& drawn) {
    // Comes before the early return below: a renderer that lost its mesh must not keep its
    // batches.
    GiveBack(drawn);
    const MeshRenderer& renderer = *drawn.Renderer;
    std::shared_ptr<Mesh> mesh = renderer.GetMesh();
    if (!mesh || mesh->Parts.empty()) return;
    Vector3 size = renderer.Size() * renderer.GetObject().LossyScale();
    int parts = int(mesh->Parts.size());
    constexpr float FootHeight = 0.35f, WallFootHeight = 0.7f; // metres
    auto isOnGround = [&] {
        Box bounds = renderer.WorldBounds();
        return bounds.Center.y - bounds.HalfSize.y <= FootHeight;
    };
    // Material i belongs to part i of the mesh. Materials beyond the last part are laid over the
    // whole mesh.
    for (int i = 0; i < int(renderer.Materials().size()); ++i) {
        const Material* material = renderer.Materials()[i].get();
        if (!material) continue;
        Values values{renderer.Overrides(), *material};
        const Family* known = FindFamily(*material);
        if (!known) LogError(Format("{0} can't be drawn with {1}: {2}", mesh->Name, material->Name, material->Family), &renderer);
        Family family = known ? *known : Families[0];
        // Patterns apply to the plain family alone; Wall, Paint and the others keep their look.
        if (family.Drawn == Look::Plain) family.Drawn = PatternOf(material->Written);

        DrawnMesh::Pass pass{};
        Fill(pass.Thing, family.Drawn, family.IsGround, material->Written, values);
        // An unknown family still shows, in a fixed color at full alpha.
        if (!known) pass.Thing.Tint = {StandIn.r, StandIn.g, StandIn.b, 1};
        float alpha = pass.Thing.Tint[3];
        bool isMark = family.Drawn == Look::Mark, isFlat = isMark || family.Drawn == Look::Flat;
        // Slightly below 1, so that rounding doesn't push a solid mesh in with the see-through
        // ones.
        bool isSolid = !isFlat && alpha > 0.99f;
        // Whether or not "_Appear" fades it now.
        bool isOpaque = !isFlat && i < parts && OpacityOf(values) > 0.99f;
        // An opaque material with "_Appear" at 0.4 is not solid now but still counts as opaque, so
        // it may get a foot. The bounds are tested last, for the few that pass the rest.
        bool hasFoot = isOpaque && !isSolid && values.Float(FootId) > 0 && isOnGround();
        // Something faded out completely goes on if it has a foot, and then gets that pass alone.
        if (alpha <= 0 && !hasFoot) continue;

        // -1 means the whole mesh. Three parts with four materials give 0, 1, 2 and -1.
        int part = parts == 1 || i >= parts ? -1 : i;
        std::shared_ptr<Mesh> shape = FitForBend(mesh, size, family.Drawn), far = shape->Far ? shape->Far : shape;
        bool isDented = mesh->Version() > 1; // the simplest form is that of the intact mesh
        std::shared_ptr<Mesh> simplest = isDented ? far : Simplest(FitForBend(mesh, size, family.Drawn, true));
        // Where a mesh has no simpler form, the three calls return the same number and count three
        // users, which GiveBack later takes off one by one. The pass is moved away, so its shadow
        // batch has to be set before.
        auto add = [&](DrawnMesh::Pass& added, Look look, Stratum when) {
            added.Batch = Stage::TakeBatch(shape, part, look, when);
            added.FarBatch = Stage::TakeBatch(far, part, look, when);
            added.CoarseBatch = Stage::TakeBatch(simplest, part, look, when);
            drawn.Passes.push_back(std::move(added));
        };
        if (alpha > 0) {
            // What fades keeps its shadow, unless "_Shadow" is 0. Shadows are not bent, so the caster is not subdivided.
            if (isOpaque && values.Float(ShadowId, 1) > 0) {
                // Sides of 0 always count as one cell, so just the height matters, which may still
                // choose the house form.
                std::shared_ptr<Mesh> caster = FitForBend(mesh, {0, size.y, 0}, family.Drawn);
                // Look::Plain for every caster lets meshes of different looks share one shadow
                // batch.
                pass.ShadowBatch = Stage::TakeBatch(Simplest(caster), part, Look::Plain, Stratum::Shadow);
            }
            bool isBehind = isMark && pass.Thing.Values[1] < 0;
            // Flat passes are not counted as solid, so they land in SeeThrough even at full alpha.
            add(pass, family.Drawn, isBehind ? Stratum::Behind : isSolid || isMark ? Stratum::Solid : Stratum::SeeThrough);
        }
        if (!hasFoot) continue;

        // A solid foot shows where something see-through or vanished stands.
        constexpr float thin = 1.5f; // metres
        Vector3 halfSize = renderer.LocalBounds().HalfSize * renderer.GetObject().LossyScale();
        // Laid things count as walls when their thinner side is below 1.5 m, so a garden wall does
        // and a wide pavement doesn't.
        bool isWall = family.Drawn == Look::Wall || (family.Drawn == Look::Laid && std::min(halfSize.x, halfSize.z) < thin / 2);
        DrawnMesh::Pass foot{};
        Fill(foot.Thing, Look::Foot, family.IsGround, material->Written, values);
        // Fill has put the faded alpha here, but the foot must stay solid.
        foot.Thing.Tint[3] = 1;
        // The sign tells walls from the rest: -0.7 for a wall, 0.35 for anything else.
        foot.Thing.More[3] = isWall ? -WallFootHeight : FootHeight;
        constexpr float wide = 5; // metres from window to window, as in halls
        // Replaces the lights value that Fill wrote.
        if (isWall)
            foot.Thing.Values[2] =
                material->Written.Shop > 0 || material->Written.Column >= wide; // 1: people work there, 0: they live there
        add(foot, Look::Foot, Stratum::Solid);
    }
}

void Place(DrawnMesh& drawn) {
    const MeshRenderer& renderer = *drawn.Renderer;
    const auto& m = renderer.GetObject().LocalToWorld().Columns;
    Vector3 size = renderer.Size(), center = renderer.Center();
    // Joins size and center to the object's matrix, as three rows of four. For an unturned object
    // at the origin with size 4 and center 1, the first row is {4, 0, 0, 1}, so a mesh corner at
    // 0.5 lands on 3.
    for (DrawnMesh::Pass& pass : drawn.Passes)
        for (int row = 0; row < 3; ++row)
            pass.Thing.Place[row] = {m[row] * size.x, m[4 + row] * size.y, m[8 + row] * size.z,
                m[row] * center.x + m[4 + row] * center.y + m[8 + row] * center.z + m[12 + row]};
    Box bounds = renderer.WorldBounds();
    // The exchange stands first because || would otherwise skip it. The first placing counts as
    // moving only below an Animator, each later one in any case.
    bool moves = std::exchange(drawn.IsPlaced, true) || renderer.GetObject().FindUp<Animator>(Inactive::Include);
    // On a canvas the layer mask is 0, which matches no layer.
    things[drawn.Number] = {bounds.Center, bounds.HalfSize.Length(), renderer.IsOnCanvas() ? 0 : 1u << renderer.GetObject().Layer(),
        bounds.Center.y + bounds.HalfSize.y, moves, &drawn};
}

// For the same materials, and with versions that only count up, any change raises the sum.
uint32_t VersionsOf(const DrawnMesh& drawn) {
    uint32_t sum = drawn.Renderer->Overrides().Version();
    for (const auto& material : drawn.Renderer->Materials()) // not its passes: an invisible material has none
        if (material) sum += material->Version();
    return sum;
}

} // namespace

std::unique_ptr<DrawnMesh> Stage::Enter(MeshRenderer& renderer) {
    // Its number is the index that the next line fills. Bounds and passes follow when Things works
    // off the touch.
    auto drawn = std::make_unique<DrawnMesh>(DrawnMesh{.Renderer = &renderer, .Number = things.size()});
    things.push_back({.Drawn = drawn.get()});
    Touch(*drawn);
    return drawn;
}

void Stage::Leave(std::unique_ptr<DrawnMesh> leaving) {
    DrawnMesh& drawn = *leaving;
    if (drawn.TouchedAt >= 0) {
        // The last entry fills the gap and learns its new index. If the leaving one is itself the
        // last, it is copied onto itself and then removed.
        touched[size_t(drawn.TouchedAt)] = touched.back();
        touched.back()->TouchedAt = drawn.TouchedAt;
        touched.pop_back();
    }
    GiveBack(drawn);
    // The list keeps no order: the last thing moves into the gap, and its number must follow
    // before the pop.
    things[drawn.Number] = things.back();
    things[drawn.Number].Drawn->Number = drawn.Number;
    things.pop_back();
}

void Stage::Touch(DrawnMesh& drawn) {
    // Further touches before the next Things cost nothing and add no second entry.
    if (drawn.TouchedAt >= 0) return;
    drawn.TouchedAt = int(touched.size());
    touched.push_back(&drawn);
}

std::span<const Stage::Thing> Stage::Things() {
    for (DrawnMesh* drawn : touched) {
        drawn->TouchedAt = -1;
        // A mere move skips the rebuild and keeps the batches.
        if (drawn->HasNewLook) {
            BuildPasses(*drawn);
            drawn->HasNewLook = false;
            drawn->Versions = VersionsOf(*drawn);
        }
        // Comes after BuildPasses, whose new passes have no place yet.
        Place(*drawn);
    }
    touched.clear();
    // The span holds until the next Enter or Leave, which change the vector behind it.
    return things;
}

DrawnMesh* Stage::Find(const MeshRenderer& renderer) {
    DrawnMesh* drawn = renderer.Drawn();
    // Waiting changes are worked off first, then values changed without a touch.
    if (drawn) Things(), Refresh(*drawn);
    return drawn;
}

std::vector<Batch>& Stage::Batches() { return batches; }

int Stage::TakeBatch(const std::shared_ptr<Mesh>& mesh, int part, Look look, Stratum when) {
    BatchKey key{mesh.get(), part, look, when};
    if (auto known = batchNumbers.find(key); known != batchNumbers.end()) {
        Batch& batch = batches[known->second];
        // The key holds a bare address, which a new mesh may have inherited from a dead one. Then
        // a fresh batch takes over the key, and the old one lives on until its users give it back.
        if (batch.Buffer->Source() == mesh) return ++batch.Users, known->second;
    }
    if (freeBatches.empty()) {
        // A new slot goes through the free list, so that both cases continue alike. Growing may
        // move all batches, so no reference to one should be kept across this call.
        freeBatches.push_back(int(batches.size()));
        batches.emplace_back();
    }
    int number = freeBatches.back();
    freeBatches.pop_back();
    Batch& batch = batches[number];
    batch.Buffer = BufferOf(mesh);
    batch.Shape = mesh.get(), batch.Part = part, batch.Drawn = look, batch.When = when, batch.Users = 1;
    batchNumbers[key] = number;
    return number;
}

void Stage::Refresh(DrawnMesh& drawn) {
    uint32_t versions = VersionsOf(drawn);
    // The usual case: nothing has changed, and the passes stay.
    if (versions == drawn.Versions) return;
    drawn.Versions = versions;
    BuildPasses(drawn); // a value may move it to another batch: transparent meshes are drawn later
    Place(drawn);
}

} // namespace Vantor::Platform
