/*
 * Builds meshes by formula and joins them into larger ones. A Builder gathers faces into one part
 * and hands over the mesh in Finish; Formulas ties names to the functions that use it. Join bakes
 * scaled, turned and repeated shapes into a single mesh, for the full form as well as the cheaper
 * ones. ShapeNamed, CutBox, CutSheet and CoarseForm keep their results in unlocked static maps and
 * return the same instance again, so calls must not overlap on several threads, and whoever wants
 * to edit a mesh needs a Copy.
 */
#include "platform/view/Shapes.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Likely.h"
#include "platform/view/MeshConfig.h"
#include "platform/view/SimpleShapes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <span>

namespace Vantor::Platform {

namespace {

struct Corner {
    // At is stretched with the mesh, Offset is added in metres afterwards. A zero Normal stands
    // for the normal of the face.
    Vector3 At, Offset{}, Normal{};
};

// Replaces the colour's own alpha: a Tinted value of 2 gives 1 - 0.4 = 0.6.
Color Marked(Color color, Tinted by) { return color.WithAlpha(1 - 0.2f * float(by)); } // the shaders read the Tinted value from the alpha

// Builds a mesh from faces. Corners may be given in either winding; each face is turned to match its normal.
class Builder {
public:
    Builder() : _mesh(std::make_shared<Mesh>()) { _mesh->Parts.resize(1); }

    void SetTint(Color color, Tinted by) { _tint = Packed(Marked(color, by)); }

    // Needs at least three corners that form a fan from the first. They get vertices of their own,
    // so neighbouring faces can differ in normal and tint.
    void Face(Vector3 normal, std::span<const Corner> corners) {
        auto first = int(_mesh->Vertices.size());
        for (const Corner& corner : corners) {
            _mesh->Vertices.push_back(corner.At);
            _mesh->Offsets.push_back(corner.Offset);
            _mesh->Normals.push_back(Normalize(corner.Normal == Vector3() ? normal : corner.Normal));
            _mesh->Colors.push_back(_tint);
        }
        // Offsets count here because a bevel has no width without them: its corners coincide in
        // pairs, and the cross product would be zero.
        auto place = [&](size_t i) { return corners[i].At + corners[i].Offset; };
        bool isFront = Dot(Cross(place(1) - place(0), place(2) - place(0)), normal) > 0;
        for (int i = 2; i < int(corners.size()); ++i) {
            int second = first + i - 1, third = first + i;
            if (!isFront) std::swap(second, third);
            _mesh->Parts[0].insert(_mesh->Parts[0].end(), {first, second, third});
        }
    }

    void Face(Vector3 normal, std::initializer_list<Corner> corners) { Face(normal, std::span(corners.begin(), corners.size())); }

    void FlatFace(std::initializer_list<Vector3> places, Vector3 middle = {}) { // faces away from `middle`
        std::vector<Corner> corners;
        Vector3 center;
        for (Vector3 place : places) corners.push_back({place}), center += place / float(places.size());
        Vector3 normal = Cross(corners[1].At - corners[0].At, corners[2].At - corners[0].At);
        // Flips the normal if it points towards `middle`, so the places may go round either way,
        // as long as `middle` lies behind the face.
        Face(Dot(normal, center - middle) < 0 ? -normal : normal, corners);
    }

    void Grid(int x, int z) { // the top of a box; shares its vertices, because streets are large
        auto first = int(_mesh->Vertices.size());
        for (int k = 0; k <= z; ++k)
            for (int i = 0; i <= x; ++i) {
                // Runs from -0.5 to 0.5, so x and z must be at least 1.
                _mesh->Vertices.push_back({float(i) / float(x) - 0.5f, 0.5f, float(k) / float(z) - 0.5f});
                _mesh->Offsets.push_back({});
                _mesh->Normals.push_back(WorldUp);
                _mesh->Colors.push_back(_tint);
            }
        for (int k = 0; k < z; ++k)
            for (int i = 0; i < x; ++i) {
                // With x = 2 the first cell has a = 0, b = 1, c = 3, d = 4. The winding is fixed
                // to face upwards, as Face is not involved.
                int a = first + k * (x + 1) + i, b = a + 1, c = a + x + 1, d = c + 1;
                _mesh->Parts[0].insert(_mesh->Parts[0].end(), {a, c, d, a, d, b});
            }
    }

    std::shared_ptr<Mesh> Finish(std::string_view name) {
        _mesh->Name = name;
        _mesh->RecalculateBounds();
        // Leaves the builder without a mesh, so nothing may be added afterwards.
        return std::move(_mesh);
    }

private:
    std::shared_ptr<Mesh> _mesh;
    uint32_t _tint = 0xffffffff;
};

constexpr float Half = 0.5f;

// A body with six sides: its bottom and its top are rectangles of these half sizes.
std::shared_ptr<Mesh> Tapered(std::string_view name, Vector2 bottom, Vector2 top) {
    Builder builder;
    auto corner = [&](float x, float y, float z) {
        Vector2 half = y < 0 ? bottom : top;
        return Vector3(x * half.x, y * Half, z * half.y);
    };
    for (float side : {-1.0f, 1.0f}) {
        builder.FlatFace({corner(side, -1, -1), corner(side, -1, 1), corner(side, 1, 1), corner(side, 1, -1)});
        builder.FlatFace({corner(-1, -1, side), corner(1, -1, side), corner(1, 1, side), corner(-1, 1, side)});
        builder.FlatFace({corner(-1, side, -1), corner(1, side, -1), corner(1, side, 1), corner(-1, side, 1)});
    }
    return builder.Finish(name);
}

std::shared_ptr<Mesh> Bevelled() {
    constexpr float Bevel = 0.04f;
    Builder builder;
    // Each corner of the box becomes three vertices, one on each face, inset from the other two faces.
    auto corner = [](Vector3 signs, int face) {
        // For the corner (1, 1, 1) and face 0 this gives (0, -0.04, -0.04). On a box 2 m wide the
        // vertex thus lies at 1 - 0.04 = 0.96 m, and the bevel keeps its width.
        Vector3 back = signs * -Bevel;
        (face == 0 ? back.x : face == 1 ? back.y : back.z) = 0;
        return Corner{signs * Half, back};
    };
    auto axis = [](int number, float a, float b, float c) { // the axes in turn, beginning with this one
        return number == 0 ? Vector3(a, b, c) : number == 1 ? Vector3(c, a, b) : Vector3(b, c, a);
    };
    for (int i = 0; i < 3; ++i) {
        int next = (i + 1) % 3;
        for (float a : {-1.0f, 1.0f}) {
            builder.Face(axis(i, a, 0, 0),
                {corner(axis(i, a, -1, -1), i), corner(axis(i, a, 1, -1), i), corner(axis(i, a, 1, 1), i), corner(axis(i, a, -1, 1), i)});
            for (float b : {-1.0f, 1.0f}) {
                Vector3 near = axis(i, a, b, -1), far = axis(i, a, b, 1);
                // The bevel along an edge between face i and the next: 3 axes times 2 times 2
                // signs make the 12 edges.
                builder.Face(axis(i, a, b, 0), {corner(near, i), corner(far, i), corner(far, next), corner(near, next)});
                for (float c : {-1.0f, 1.0f}) {
                    Vector3 signs = axis(i, a, b, c);
                    // The three axes would meet the same 8 corners, so one of them is enough.
                    if (i == 0) builder.Face(signs, {corner(signs, 0), corner(signs, 1), corner(signs, 2)});
                }
            }
        }
    }
    auto mesh = builder.Finish("BevelledBox");
    mesh->Far = ShapeNamed("Box");
    return mesh;
}

std::shared_ptr<Mesh> Round(std::string_view name, int sides, float top) {
    Builder builder;
    auto edge = [&](int i, float radius, float y) {
        float angle = 2 * 3.14159265f * float(i) / float(sides);
        return Vector3(std::sin(angle) * radius, y, std::cos(angle) * radius);
    };
    std::vector<Corner> lid, floor;
    for (int i = 0; i < sides; ++i) {
        Vector3 low = edge(i, Half, -Half), lowNext = edge(i + 1, Half, -Half);
        // The radius shrinks by 0.5 - top over a height of 1, so that is also the rise of the
        // normal: 0 for a cylinder, 0.5 for a cone. Neighbouring sides share the normals at their
        // common edge and look round.
        Vector3 out = edge(i, 1, Half - top), outNext = edge(i + 1, 1, Half - top); // a cone's normals tilt upwards
        std::vector<Corner> side{{low, {}, out}, {lowNext, {}, outNext}};
        if (top > 0)
            side.insert(side.end(), {{edge(i + 1, top, Half), {}, outNext}, {edge(i, top, Half), {}, out}});
        else
            side.push_back({{0, Half, 0}, {}, out + outNext});
        builder.Face(out + outNext, side);
        floor.push_back({low});
        lid.push_back({edge(i, top, Half)});
    }
    builder.Face({0, -1, 0}, floor);
    if (top > 0) builder.Face(WorldUp, lid);
    return builder.Finish(name);
}

// An icosahedron of 20 triangles, or subdivided into 80. It is slightly uneven, to suit foliage and stones.
std::shared_ptr<Mesh> Faceted(std::string_view name, bool isFine) {
    Builder builder;
    constexpr float Golden = 1.618034f;
    std::vector<Vector3> points;
    for (float a : {-1.0f, 1.0f})
        for (float b : {-Golden, Golden}) points.insert(points.end(), {{0, a, b}, {a, b, 0}, {b, 0, a}});
    // Depends on the direction alone, so triangles that share a point agree on it and leave no
    // gap. The radius stays between 0.45 and 0.5.
    auto uneven = [&](Vector3 v) {
        v = Normalize(v);
        return v * (Half * (0.95f + 0.05f * std::sin(v.x * 17 + v.y * 23 + v.z * 29)));
    };
    for (size_t i = 0; i < points.size(); ++i)
        for (size_t j = i + 1; j < points.size(); ++j)
            for (size_t k = j + 1; k < points.size(); ++k) {
                Vector3 a = points[i], b = points[j], c = points[k];
                if (Distance(a, b) > 2.1f || Distance(b, c) > 2.1f || Distance(c, a) > 2.1f) continue; // neighbours are 2 apart
                if (!isFine) {
                    builder.FlatFace({uneven(a), uneven(b), uneven(c)});
                    continue;
                }
                Vector3 ab = uneven(a + b), bc = uneven(b + c), ca = uneven(c + a);
                builder.FlatFace({uneven(a), ab, ca});
                builder.FlatFace({uneven(b), bc, ab});
                builder.FlatFace({uneven(c), ca, bc});
                builder.FlatFace({ab, bc, ca});
            }
    return builder.Finish(name);
}

// Extrudes an outline (z, y) along x. The outline runs bottom, back (+z), top, and must form a triangle fan from its first point.
std::shared_ptr<Mesh> Prism(std::string_view name, std::initializer_list<Vector2> outline) {
    Builder builder;
    std::vector<Corner> left, right;
    for (auto point = outline.begin(); point != outline.end(); ++point) {
        Vector2 a = *point, b = point + 1 == outline.end() ? *outline.begin() : point[1];
        left.push_back({{-Half, a.y, a.x}});
        right.push_back({{Half, a.y, a.x}});
        // The outline's direction decides the normal: the bottom edge from (-0.5, -0.5) to (0.5,
        // -0.5) gives (0, -1, 0), downwards. Run the other way, the sides would face inwards.
        builder.Face({0, a.x - b.x, b.y - a.y}, {{{-Half, a.y, a.x}}, {{Half, a.y, a.x}}, {{Half, b.y, b.x}}, {{-Half, b.y, b.x}}});
    }
    builder.Face({-1, 0, 0}, left);
    builder.Face({1, 0, 0}, right);
    return builder.Finish(name);
}

std::shared_ptr<Mesh> FlatShape(std::string_view name, Vector3 normal, int sides) {
    Builder builder;
    std::vector<Corner> corners;
    for (int i = 0; i < sides; ++i) {
        // The half step turns a square's edges parallel to the axes, and with the radius 0.707 its
        // corners come to 0.5.
        float angle = 2 * 3.14159265f * (float(i) + Half) / float(sides), radius = sides == 4 ? std::sqrt(Half) : Half;
        float x = std::sin(angle) * radius, y = std::cos(angle) * radius;
        corners.push_back({normal.y != 0 ? Vector3(x, 0, y) : Vector3(x, y, 0)});
    }
    builder.Face(normal, corners);
    auto mesh = builder.Finish(name);
    for (Vector3 vertex : mesh->Vertices) mesh->Uv[0].push_back({vertex.x + Half, (normal.y != 0 ? vertex.z : vertex.y) + Half});
    return mesh;
}

// The transparent std::less<> lets find take a string_view. The map is filled at static
// initialisation, so initialisers in other source files must not ask for shapes.
const std::map<std::string, std::function<std::shared_ptr<Mesh>(std::string_view)>, std::less<>> Formulas{
    {"Box", [](auto name) { return Tapered(name, Vector2(Half), Vector2(Half)); }},
    {"BevelledBox", [](auto) { return Bevelled(); }},
    {"TaperedBox", [](auto name) { return Tapered(name, Vector2(Half), Vector2(0.4f)); }},
    {"Trunk", [](auto name) { return Tapered(name, {0.4f, 0.45f}, Vector2(Half)); }},
    {"Wedge", [](auto name) { return Prism(name, {{-Half, -Half}, {Half, -Half}, {Half, Half}}); }},
    {"Roof", [](auto name) { return Prism(name, {{-Half, -Half}, {Half, -Half}, {0, Half}}); }},
    {"Awning",
        [](auto name) {
            // The outline bends inwards at (-0.48, -0.25), so the fan has to start at this first
            // point: from the next one, a triangle would turn over.
            return Prism(name, {{-Half, -0.2f}, {-Half, -Half}, {-0.48f, -Half}, {-0.48f, -0.25f}, {Half, 0.45f}, {Half, Half}});
        }},
    {"Cylinder", [](auto name) { return Round(name, 12, Half); }},
    {"Pipe", [](auto name) { return Round(name, 6, Half); }},
    {"Cone", [](auto name) { return Round(name, 12, 0); }},
    {"Ball", [](auto name) { return Faceted(name, true); }},
    {"Rock", [](auto name) { return Faceted(name, false); }},
    {"Quad", [](auto name) { return FlatShape(name, WorldUp, 4); }},
    {"Disc", [](auto name) { return FlatShape(name, WorldUp, 24); }},
    {"Panel", [](auto name) { return FlatShape(name, {0, 0, -1}, 4); }},
};

} // namespace

std::shared_ptr<Mesh> ShapeNamed(std::string_view name) {
    static std::map<std::string, std::shared_ptr<Mesh>, std::less<>> made;
    if (auto found = made.find(name); found != made.end()) return found->second;
    auto formula = Formulas.find(name);
    if (formula == Formulas.end()) return nullptr;
    // A formula may ask for another shape in turn, as BevelledBox does for Box; two that asked for
    // each other would never end.
    return made[std::string(name)] = formula->second(name);
}

std::shared_ptr<Mesh> CutBox(int x, int z, bool isHouse) {
    static std::map<std::array<int, 3>, std::shared_ptr<Mesh>> made;
    // A new key gets a null entry, which the last line fills; references into a std::map stay
    // valid meanwhile.
    std::shared_ptr<Mesh>& mesh = made[{x, z, isHouse}];
    if (mesh) return mesh;
    Builder builder;
    // For 4 parts: -0.5, -0.25, 0, 0.25, 0.5. The ends come out exact, which the comparison in
    // `corner` relies on.
    auto cut = [](int i, int count) { return float(i) / float(count) - Half; };

    // A band round the house between two lines. Up and Out are a line's offsets in metres, upwards and from the wall.
    struct Line {
        float Y, Up, Out;
    };

    auto band = [&](Line low, Line high, bool looksIn) {
        for (float side : {-1.0f, 1.0f}) {
            float facing = looksIn ? -side : side;
            Vector3 up = low.Out == high.Out ? Vector3() : WorldUp;
            auto along = [&](float from, float to, bool isX) {
                auto corner = [&](float place, Line line) {
                    // At the ends of a wall the line also moves along it, by 0.14 m outwards for
                    // Proud, so that the bands of two walls meet at the corner.
                    float reach = std::abs(place) == Half ? 2 * place * line.Out : 0;
                    return isX ? Corner{{place, line.Y, side * Half}, {reach, line.Up, side * line.Out}}
                               : Corner{{side * Half, line.Y, place}, {side * line.Out, line.Up, reach}};
                };
                Vector3 normal = up != Vector3() ? up : isX ? Vector3(0, 0, facing) : Vector3(facing, 0, 0);
                builder.Face(normal, {corner(from, low), corner(to, low), corner(to, high), corner(from, high)});
            };
            for (int i = 0; i < x; ++i) along(cut(i, x), cut(i + 1, x), true);
            for (int k = 0; k < z; ++k) along(cut(k, z), cut(k + 1, z), false);
        }
    };
    constexpr float Sunk = -0.1f, Above = 0.35f, Below = -0.25f, Proud = 0.14f, Inner = -0.2f; // metres
    // The walls of a house go 0.1 m deeper than its base. No floor is made in either case.
    band({-Half, isHouse ? Sunk : 0, 0}, {Half, 0, 0}, false);
    // Comes after the walls, which keep the default tint, and before the roof and parapet.
    if (isHouse) builder.SetTint({1, 1, 1, 1}, Tinted::Never);
    builder.Grid(x, z);
    if (isHouse) {
        // A parapet 0.14 m proud of the wall, from 0.25 m below the roof to 0.35 m above; then its
        // top, 0.34 m wide, and its inner side down to the roof.
        band({Half, Below, Proud}, {Half, Above, Proud}, false);
        band({Half, Above, Proud}, {Half, Above, Inner}, false);
        band({Half, 0, Inner}, {Half, Above, Inner}, true);
    }
    return mesh = builder.Finish(isHouse ? "House" : "Box");
}

std::shared_ptr<Mesh> CutSheet(int x, int z) {
    static std::map<std::pair<int, int>, std::shared_ptr<Mesh>> made;
    std::shared_ptr<Mesh>& mesh = made[{x, z}];
    if (mesh) return mesh;
    Builder builder;
    builder.Grid(x, z);
    return mesh = builder.Finish("Sheet");
}

void Check(const MeshPiece& piece, Problems& problems) {
    if (!ShapeNamed(piece.Shape)) {
        std::vector<std::string_view> names;
        for (const auto& [name, formula] : Formulas) names.push_back(name);
        problems.Add("Shape", Format("there is no shape {0}{1}", piece.Shape, DidYouMean(piece.Shape, names)));
    }
    // Join divides by each size to scale the normals.
    if (std::min({piece.Size.x, piece.Size.y, piece.Size.z}) <= 0) problems.Add("Size", "must be more than 0 on each axis");
}

// Joins the pieces, each in the shape that `choose` makes of its own.
template <class F>
static std::shared_ptr<Mesh> Join(std::string_view name, const std::vector<MeshPiece>& pieces, float smallest, F choose) {
    auto joined = std::make_shared<Mesh>();
    joined->Name = name;
    joined->Parts.resize(1);
    for (const MeshPiece& piece : pieces) {
        std::shared_ptr<Mesh> shape = ShapeNamed(piece.Shape);
        // `smallest` is compared with the diagonal of the piece's size; 0 keeps the pieces of
        // known shapes.
        if (!shape || piece.Size.Length() < smallest) continue; // the content check reports an unknown shape
        shape = choose(shape);
        uint32_t tint = Packed(Marked(piece.Tint, piece.By));
        Vector3 narrower(1 / piece.Size.x, 1 / piece.Size.y, 1 / piece.Size.z); // normals scale by the inverse
        for (int copy = 0; copy < piece.Times; ++copy) {
            // Spin turns a copy about the origin of the whole, after its Step: 4 copies at 90
            // degrees stand at 0, 90, 180 and 270.
            Quaternion spin = FromEuler({0, piece.Spin * float(copy), 0}), turn = spin * FromEuler(piece.Turn);
            Vector3 at = spin * (piece.At + piece.Step * float(copy));
            auto first = int(joined->Vertices.size());
            for (size_t i = 0; i < shape->Vertices.size(); ++i) {
                // Offsets are baked in here at their width in metres; the joined mesh has none of
                // its own and stretches as a whole.
                joined->Vertices.push_back(at + turn * (shape->Vertices[i] * piece.Size + shape->Offsets[i]));
                joined->Normals.push_back(turn * Normalize(shape->Normals[i] * narrower));
                joined->Colors.push_back(tint);
            }
            // Indexes count from the start of the copy's vertices. The shapes have a single part.
            for (int corner : shape->Parts[0]) joined->Parts[0].push_back(first + corner);
        }
    }
    joined->RecalculateBounds();
    return joined->Copy(); // without the room that its lists have grown in advance
}

std::shared_ptr<Mesh> JoinPieces(std::string_view name, const std::vector<MeshPiece>& pieces) {
    auto joined = Join(name, pieces, 0, std::identity());
    // Counts the copies and not the pieces: one bevelled piece with 3 Times is enough for a far
    // mesh.
    int finePieces = 0;
    for (const MeshPiece& piece : pieces)
        if (std::shared_ptr<Mesh> shape = ShapeNamed(piece.Shape); shape && shape->Far) finePieces += piece.Times;
    if (finePieces > 2) // a far mesh costs a draw call, which fewer pieces do not repay
        joined->Far = Join(name, pieces, 0, [](const std::shared_ptr<Mesh>& shape) { return shape->Far ? shape->Far : shape; });
    return joined;
}

static std::shared_ptr<Mesh> CoarseShape(const Mesh& shape) {
    // Post and Spike have no entry here or in Formulas, so simplification ends with them. Cylinder
    // goes one step per call, to Pipe and not straight to Post.
    static const std::map<std::string, std::shared_ptr<Mesh>, std::less<>> simpler{{"BevelledBox", ShapeNamed("Box")},
        {"Ball", ShapeNamed("Rock")}, {"Cylinder", ShapeNamed("Pipe")}, {"Pipe", Round("Post", 4, Half)}, {"Cone", Round("Spike", 6, 0)}};
    auto found = simpler.find(shape.Name);
    return found == simpler.end() ? nullptr : found->second;
}

static std::shared_ptr<Mesh> JoinCoarsely(const Mesh& whole, const std::vector<MeshPiece>& pieces) {
    constexpr float negligible = 0.16f; // the share of the whole's size below which a piece is left out
    // Twice the half size is the diagonal of the whole: at 10 m, pieces with a diagonal under 1.6
    // m are left out.
    auto coarse = Join(whole.Name, pieces, negligible * 2 * whole.Bounds.HalfSize.Length(), [](const std::shared_ptr<Mesh>& shape) {
        std::shared_ptr<Mesh> simple = CoarseShape(*shape);
        return simple ? simple : shape;
    });
    const Mesh& simplest = whole.Far ? *whole.Far : whole;
    // It must save more than a fifth of the indexes: against 300, 240 is too many and 237 will do.
    bool isWorthIt = !coarse->Parts[0].empty() && coarse->Parts[0].size() * 5 < simplest.Parts[0].size() * 4;
    return isWorthIt ? coarse : nullptr;
}

std::shared_ptr<Mesh> CoarseForm(const Mesh& mesh) {
    static std::map<std::string, std::shared_ptr<Mesh>, std::less<>> made;
    // A null counts as known too, so a mesh without a worthwhile coarse form is not tried again.
    // Meshes of the same name share the answer.
    if (auto known = made.find(mesh.Name); known != made.end()) return known->second;
    const auto* config = Content::Find<MeshConfig>(mesh.Name);
    return made[mesh.Name] = config ? JoinCoarsely(mesh, AllPiecesOf(*config)) : CoarseShape(mesh);
}

} // namespace Vantor::Platform
