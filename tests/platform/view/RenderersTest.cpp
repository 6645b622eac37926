/*
 * Checks how mesh renderers turn shapes and materials into what Stage holds for them, and that the
 * named shapes are well formed. The renderer tests change a material, mesh or transform and then
 * read the resulting passes, batches or bounds, with no frame run in between. Materials are held
 * by shared pointer, so an edit shows in each renderer that holds the same one, until OwnMaterial
 * gives a renderer its own. The shape and mesh tests work on the raw triangles instead.
 */
#include "platform/view/Renderers.h"

#include "platform/look/MaterialConfig.h"
#include "platform/view/Shapes.h"
#include "platform/view/drawing/Stage.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

const PropertyId Paint = PropertyOf("_Color"), Lights = PropertyOf("_Lights");

TEST(RenderersTest, AMeshWhoseMaterialFadedOutCanFadeInAgain) {
    auto material = MakeMaterial({.Id = "glass"});
    auto& pane = Object::Create("pane").Add<MeshRenderer>();
    pane.SetMesh(ShapeNamed("Box"));
    pane.SetMaterials({material});
    // The repeated zero meets a pass that is already gone, and the last value must bring it back.
    // Only the material is edited here; the renderer gets no call.
    for (float alpha : {1.0f, 0.0f, 0.0f, 1.0f}) {
        material->Set(Paint, Color{1, 1, 1, alpha});
        EXPECT_EQ(Stage::Find(pane)->Passes.size(), alpha > 0 ? 1u : 0u) << alpha;
    }
}

TEST(RenderersTest, OnlyAnIntactMeshHasASimplestForm) {
    for (bool isDented : {false, true}) {
        // The copy keeps the edits below away from the mesh that ShapeNamed hands to other
        // callers.
        std::shared_ptr<Mesh> body = ShapeNamed("BevelledBox")->Copy();
        body->Far = nullptr;
        // Even with Far cleared, an intact copy still falls back to the plain Box. Once marked as
        // changed it has to be its own coarse form, because the Box would not show the dent.
        if (isDented) body->MarkChanged();
        auto& car = Object::Create("car").Add<MeshRenderer>();
        car.SetMesh(body);
        car.SetMaterials({MakeMaterial({.Id = "paint"})});
        const DrawnMesh::Pass& pass = Stage::Find(car)->Passes.at(0);
        EXPECT_EQ(Stage::Batches()[size_t(pass.CoarseBatch)].Shape, isDented ? body.get() : ShapeNamed("Box").get());
    }
}

TEST(RenderersTest, SharedOwnAndLaidOverValuesStayApart) {
    auto shared = MakeMaterial({.Id = "paint"}), outline = MakeMaterial({.Id = "outline", .Family = "Mark"});
    auto& car = Object::Create("car").Add<MeshRenderer>();
    auto& other = Object::Create("other").Add<MeshRenderer>();
    car.SetMaterials({shared, nullptr});
    other.SetMaterials({shared});

    shared->Set(Paint, Color{1, 0, 0, 1});
    EXPECT_EQ(car.Materials()[0], other.Materials()[0]);
    car.Overrides().Set(Lights, 1.0f);
    EXPECT_FALSE(shared->Has(Lights));

    MaterialList withOutline = car.Materials();
    withOutline.push_back(outline);
    car.SetMaterials(withOutline);
    // From here the first slot holds a material of the car's own, so the white must not reach the
    // red paint that the other renderer shares.
    car.OwnMaterial().Set(Paint, Color{1, 1, 1, 1}); // it blinks while it is marked
    Material* own = &car.OwnMaterial();
    EXPECT_EQ(own->Name, "paint");
    // The first entry is compared with itself, so this is about the rest: the empty slot and the
    // outline must keep their places.
    EXPECT_EQ(car.Materials(), (MaterialList{car.Materials()[0], nullptr, outline}));
    EXPECT_EQ(shared->GetColor(Paint), (Color{1, 0, 0, 1}));

    MaterialList without = car.Materials();
    without.pop_back();
    // The list handed back contains the car's own material, which must still count as its own. A
    // fresh copy would have another address than the one kept above.
    car.SetMaterials(without);
    EXPECT_EQ(&car.OwnMaterial(), own);
    EXPECT_EQ(other.Materials(), MaterialList{shared});
    EXPECT_EQ(car.Overrides().Float(Lights), 1);

    other.SetMaterials({car.Materials()[0]}); // another renderer's own material counts as shared here
    EXPECT_NE(&other.OwnMaterial(), own);
}

TEST(RenderersTest, BoundsFollowShapeSizeAndPlace) {
    Object& object = Object::Create("house", {{10, 0, 5}, FromEuler({0, 90, 0})});
    auto& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(ShapeNamed("Box"));
    renderer.SetSize({12, 4, 8});
    renderer.SetCenter({0, 2, 0});
    object.SetLocalScale(Vector3(0.5f));
    // Size times scale is {6, 2, 4}, so half of it is {3, 1, 2}, and the quarter turn swaps x and
    // z to {2, 1, 3}. The center is scaled too: 2 * 0.5 puts it 1 above the object.
    Box bounds = renderer.WorldBounds();
    EXPECT_TRUE(Near(bounds.Center, {10, 1, 5}));
    EXPECT_LT(Distance(bounds.HalfSize, {2, 1, 3}), 1e-4f);
}

// A hole or a face that looks inwards would show as a missing side.
TEST(ShapesTest, AreClosedAndLookOutwards) {
    for (const char* name :
        {"Box", "BevelledBox", "TaperedBox", "Trunk", "Wedge", "Roof", "Cylinder", "Pipe", "Cone", "Ball", "Rock", "Awning"}) {
        SCOPED_TRACE(name);
        std::shared_ptr<Mesh> mesh = ShapeNamed(name);
        Vector3 sum;
        float volume = 0;
        const std::vector<int>& corners = mesh->Parts[0];
        auto place = [&](int corner) { return mesh->Vertices[corner] + mesh->Offsets[corner]; };
        for (size_t i = 0; i < corners.size(); i += 3) {
            Vector3 a = place(corners[i]), b = place(corners[i + 1]), c = place(corners[i + 2]), normal = Cross(b - a, c - a);
            EXPECT_GT(Dot(normal, mesh->Normals[corners[i]]), 0);
            // The area vectors of a closed surface cancel out, so a missing triangle would leave a
            // remainder.
            sum += normal;
            // Each triangle spans a tetrahedron with the origin, and the signed volumes add up to
            // that of the shape. Faces turned inwards would make the sum negative.
            volume += Dot(a, normal) / 6;
        }
        EXPECT_LT(sum.Length(), 1e-4f);
        EXPECT_GT(volume, 0.05f);
        EXPECT_LE(volume, 1.001f);
    }
    // 6 sides and 12 bevelled edges of two triangles each, plus 8 corners of one: 12 + 24 + 8 =
    // 44.
    EXPECT_EQ(ShapeNamed("BevelledBox")->Parts[0].size() / 3, 44u);
}

TEST(MeshTest, FrontFacesRunClockwise) {
    Mesh mesh;
    mesh.Vertices = {{0, 0, 0}, {0, 0, 2}, {4, 0, 0}};
    mesh.Parts = {{0, 1, 2}}; // seen from above: north, then east
    // The cross product of the edges (0, 0, 2) and (4, 0, 0) is (0, 8, 0), which points up.
    mesh.RecalculateNormals();
    mesh.RecalculateBounds();
    EXPECT_TRUE(Near(mesh.Normals[2], WorldUp));
    EXPECT_TRUE(Near(mesh.Bounds.Center, {2, 0, 1}));
    EXPECT_TRUE(Near(mesh.Bounds.HalfSize, {2, 0, 1}));
}

} // namespace
