/*
 * Draws small scenes without a window, reads each screenshot back and compares its pixels with
 * what the scene should show. The fixture sets up a camera, a sun, fog and the bend of the world;
 * a test then places things, takes a Picture and looks up the pixel where a point of the world
 * must have landed. Each Picture shows the scene as it is at that moment, so a test changes
 * something and takes another one to see the effect. Environment and ShaderGlobals are shared by
 * the whole process, which is why the fixture sets their values anew for each test. Messages are
 * collected as well, for the tests of broken content.
 */
#include "platform/base/Log.h"
#include "platform/content/Content.h"
#include "platform/device/Window.h"
#include "platform/frame/Frame.h"
#include "platform/frame/Pace.h"
#include "platform/look/Camera.h"
#include "platform/look/MaterialConfig.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Font.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Kinds.h"
#include "platform/ui/SpriteConfig.h"
#include "platform/view/Environment.h"
#include "platform/view/Kinds.h"
#include "platform/view/MeshConfig.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"
#include "platform/view/SimpleShapes.h"

#include <gmock/gmock.h>
#include <png.h>

#include <array>
#include <cmath>
#include <unistd.h>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

const PropertyId BendAmount = PropertyOf("_BendAmount"), BendPower = PropertyOf("_BendPower"), Interior = PropertyOf("_Interior");

// What is on the screen, read back from the file that players get.
class Picture {
public:
    static constexpr int Width = 640, Height = 360;

    // The process id in the file name keeps test processes that run at the same time from
    // overwriting each other's picture. The buffer has room for exactly Width x Height pixels of
    // three bytes, so the screenshot must have that size.
    Picture() : _pixels(Width * Height * 3) {
        std::filesystem::path file = std::filesystem::temp_directory_path() / ("vantor_picture." + std::to_string(getpid()));
        Drawing::SaveScreenshot(file);
        png_image image{.version = PNG_IMAGE_VERSION};
        EXPECT_TRUE(png_image_begin_read_from_file(&image, file.c_str()));
        // Has libpng convert whatever the file holds to 8-bit red, green and blue. The row stride
        // of 0 below means rows without gaps, the top one first, which is what At counts on.
        image.format = PNG_FORMAT_RGB;
        EXPECT_TRUE(png_image_finish_read(&image, nullptr, _pixels.data(), 0, nullptr));
        std::filesystem::remove(file);
    }

    // The file starts with the top row, so y is turned round: y = 0 reads row 359 and y = 359
    // reads row 0. Fractions are cut off, and the pixel must lie within the picture, as nothing
    // checks it here.
    Color At(Vector2 pixel) const { // from the lower left
        const uint8_t* rgb = &_pixels[size_t(((Height - 1 - int(pixel.y)) * Width + int(pixel.x)) * 3)];
        return {float(rgb[0]) / 255, float(rgb[1]) / 255, float(rgb[2]) / 255, 1};
    }

    // Averages the centers of the matching pixels, hence the added 0.5: columns 10 and 11 give x =
    // 11. If none matches, the expectation fails but the test goes on, and dividing by at least 1
    // gives (0, 0) instead of NaN.
    template <class F> Vector2 MiddleOf(F isMeant) const { // of all such pixels
        Vector2 sum;
        int count = 0;
        for (int y = 0; y < Height; ++y)
            for (int x = 0; x < Width; ++x)
                if (Vector2 pixel(float(x) + 0.5f, float(y) + 0.5f); isMeant(At(pixel))) sum += pixel, ++count;
        EXPECT_GT(count, 0);
        return sum / float(std::max(1, count));
    }

private:
    std::vector<uint8_t> _pixels;
};

// A plain mean without weights for the eye, so pure red counts as 0.33; alpha is ignored.
float Brightness(Color color) { return (color.r + color.g + color.b) / 3; }

class PictureTest : public testing::Test {
protected:
    PictureTest() {
        [[maybe_unused]] static bool isAdded = (AddViewKinds(), AddWidgetKinds(), AddPhysicsKinds(), true);
        // Must be the size that Picture expects, since its buffer and its row arithmetic are built
        // on it.
        Window::Use(NoWindow(Picture::Width, Picture::Height));
        LogWritten().Subscribe(_listener, [this](const LogLine& line) { _log.push_back(line.Text); });
        ShaderGlobals::SetKeyword("_WORLDBEND", true);
        // PlaceOf repeats this amount and the power below as plain numbers; if they change here,
        // they must change there too, or the tests look at the wrong pixels.
        ShaderGlobals::Values().Set(BendAmount, 0.003f);
        ShaderGlobals::Values().Set(BendPower, 1.85f);
        // Fog is on unless a test switches it off. Tests that compare pure colors or search by
        // brightness mostly do so, because fog mixes its own color into what is far away.
        Environment::FogOn = true;
        Environment::FogColor = {0.812f, 0.89f, 0.918f, 1};
        Environment::FogStart = 38, Environment::FogEnd = 150;
        Object::Create("sun", {{}, FromEuler({46, 47, 0})}).Add<Light>().Intensity = 1.5f;
        _camera.BendsWorld = true;
        Look({0, 7, -8}, 38);
    }

    // Turns the camera about the x axis only, in degrees: positive looks down, negative looks up.
    void Look(Vector3 from, float down) { _camera.GetObject().SetPose({from, FromEuler({down, 0, 0})}); }

    MeshRenderer& Put(std::shared_ptr<Mesh> mesh, Vector3 at, Vector3 size, const MaterialConfig& look) {
        auto& renderer = Object::Create("thing", {at, {}}).Add<MeshRenderer>();
        renderer.SetMesh(std::move(mesh));
        renderer.SetSize(size);
        renderer.SetMaterials({MakeMaterial(look)});
        return renderer;
    }

    MeshRenderer& PutBox(Vector3 at, Vector3 size, const MaterialConfig& look) { return Put(ShapeNamed("Box"), at, size, look); }

    // Lowers the point by the bend before projecting it, with the distances along x and z counted
    // separately. For the point (-14, 1, 52) seen from (0, 7, -8) they are 14 and 60, so it sinks
    // by 0.003 * (132 + 1948), about 6.2, to y = -5.2. Points given here are therefore those of
    // the unbent world.
    Vector2 PlaceOf(Vector3 point) const { // as the UI computes it for overhead widgets
        Vector3 eye = _camera.GetObject().Position();
        point.y -= 0.003f * (std::pow(std::abs(point.x - eye.x), 1.85f) + std::pow(std::abs(point.z - eye.z), 1.85f));
        return _camera.WorldToPixel(point);
    }

    Color See(const Picture& picture, Vector3 point) const { return picture.At(PlaceOf(point)); }

    Camera& _camera = Object::Create("camera").Add<Camera>();
    std::vector<std::string> _log;
    // The subscription's lambda writes to _log through this; being declared last, the listener is
    // destroyed before the log.
    Owner _listener;
};

TEST_F(PictureTest, TheBentWorldLiesWhereTheFormulaSays) {
    constexpr Vector3 far(-14, 1, 52);
    PutBox(far, Vector3(0.5f), {.Family = "Flat"});
    Environment::FogOn = false;
    // White without light and without fog, the box is the only thing above 0.95, so the middle of
    // those pixels is its middle on the screen. It must be less than a pixel from the computed
    // place.
    Vector2 seen = Picture().MiddleOf([](Color color) { return Brightness(color) > 0.95f; });
    EXPECT_LT(Distance(seen, PlaceOf(far)), 1);
}

// Each thing alone in the dark: what is bright lies around its place.
TEST_F(PictureTest, EachKindOfThingShowsInItsPlace) {
    Content::Read("config/disc.txt", "Sprite {Id: test_disc, Size: 100, Shapes: [{Size: 100, Corner: 50}]}");
    constexpr Vector3 place(1.5f, 1, 3);
    constexpr Color white{1, 1, 1, 1}, black{0, 0, 0, 1};
    // The pointer argument is never read; it only tells the template which component to add, so
    // callers pass a typed null.
    auto make = [&]<class T>(T*) -> T& { return Object::Create("thing", {place, FromEuler({0, 180, 0})}).Add<T>(); }; // seen from behind

    struct {
        const char* Name;
        std::function<void()> Make;
    } cases[] = {
        {"a sprite", [&] { make((SpriteRenderer*)nullptr).Shown = FindSprite("test_disc"); }},
        {"words, but none from behind",
            [&] {
                Object::Create("front", {place, {}}).Add<WorldText>().Text = "HOH";
                // Stands 3 to the left with its back to the camera. If it showed, its bright
                // pixels would pull the common middle away from the front one and the check would
                // fail.
                Object::Create("back", {place - Vector3(3, 0, 0), FromEuler({0, 180, 0})}).Add<WorldText>().Text = "HOH";
            }},
        {"a line", [&] { make((LineRenderer*)nullptr).Points = {place - Vector3(1, 0, 0), place + Vector3(1, 0, 0)}; }},
        {"the trail of what has moved",
            [&] {
                auto& trail = make((TrailRenderer*)nullptr);
                trail.Colors.Keys = {{0, white}, {1, white}};
                trail.WidthFactor = 0.4f;
                // The trail needs to be drawn at each stop to take up the movement, so a picture
                // is taken and thrown away. The stops lie evenly around place, which puts the
                // middle of the trail there.
                for (float x : {-1.0f, 0.0f, 1.0f}) {
                    trail.GetObject().SetPosition(place + Vector3(x, 0, 0));
                    Picture();
                }
            }},
        {"particles",
            [&] {
                auto& effect = make((ParticleEffect*)nullptr);
                // Without speed and gravity the particles stay where they appear, so their middle
                // can be compared with place.
                effect.Look = {.IsBox = false, .Speed = 0, .Gravity = 0, .Size = 1, .EndSize = 1, .Colors = {{{0, white}, {1, white}}}};
                effect.Play();
                App::RunFrame();
            }},
        {"an outline",
            [&] {
                auto& box = PutBox(place, Vector3(1), {.Tint = black});
                // The box itself is black, so only the second material can be bright. It surrounds
                // the box evenly, and the middle of a ring is the middle of the box.
                box.SetMaterials({box.Materials()[0], MakeMaterial({.Family = "Mark"})});
            }},
        {"the silhouette of what a wall hides",
            [&] {
                // The wall stands 2 nearer to the camera and covers the box completely: the line
                // of sight to place crosses it at a height of about 2.1, and it reaches up to 3.
                PutBox(place - Vector3(0, 0, 2), {4, 4, 0.2f}, {.Tint = black});
                auto& box = PutBox(place, Vector3(1), {.Tint = black});
                box.SetMaterials({box.Materials()[0], MakeMaterial({.Family = "Mark", .Push = -0.25f})});
            }},
        {"what blinks", [&] { PutBox(place, Vector3(1), {.Tint = black}).Overrides().Set(PropertyOf("_BlinkAmount"), 1.0f); }},
        {"what stands behind glass",
            [&] {
                PutBox(place, Vector3(1), {.Family = "Flat"});
                PutBox(place - Vector3(0, 0, 2), {4, 4, 0.2f}, {.Tint = black, .Transparency = 0.8f});
            }},
    };

    Environment::FogOn = false;
    for (const auto& [name, makeIt] : cases) {
        SCOPED_TRACE(name);
        // A copy of the roots from before, whose size tells afterwards which ones the case has
        // added, as new roots come last. Those are destroyed at once, so that the next case starts
        // in the dark again.
        std::vector<Object*> before(Scenes::Active().Roots().begin(), Scenes::Active().Roots().end());
        makeIt();
        EXPECT_LT(Distance(Picture().MiddleOf([](Color color) { return Brightness(color) > 0.5f; }), PlaceOf(place)), 8);
        std::vector<Object*> after(Scenes::Active().Roots().begin(), Scenes::Active().Roots().end());
        for (Object* made : std::span(after).subspan(before.size())) made->DestroyNow();
    }
}

TEST_F(PictureTest, TheFlareStandsWhereTheLightComesFrom) {
    Look({0, 7, -8}, -10);
    auto& flare = Object::Create("flare", {{20, 40, 92}, {}}).Add<LensFlare>();
    flare.Intensity = 1;
    Vector2 seen = Picture().MiddleOf([](Color color) { return Brightness(color) > 0.6f; });
    // Uses WorldToPixel and not PlaceOf because the flare doesn't bend with the world; the bend
    // would put this point almost 16 units lower.
    EXPECT_LT(Distance(seen, _camera.WorldToPixel({20, 40, 92})), 3);
}

// The pattern of a car that is painted that way rolls as it drives.
TEST_F(PictureTest, PaintRolls) {
    MeshRenderer& car = PutBox({0, 0, 4}, Vector3(4), {.Family = "Paint", .Tint = {1, 0.9f, 0.1f, 1}});
    car.Overrides().Set(PropertyOf("_RotationAxis"), Vector3(1, 0, 0));
    auto look = [&](float angle) { // along its top
        car.Overrides().Set(PropertyOf("_AddAngle"), angle);
        Picture picture;
        std::vector<float> row;
        // The top of the box lies at y = 2 and reaches from z = 2 to 6; the 20 samples run from
        // 2.2 to 5.62 and so stay on it.
        for (int i = 0; i < 20; ++i) row.push_back(Brightness(See(picture, {0, 2, 2.2f + 0.18f * float(i)})));
        return row;
    };
    std::vector<float> row = look(0), later = look(60);
    auto [dark, bright] = std::ranges::minmax(row);
    // First makes sure that there is a pattern at all, since a plain top would look the same at
    // each angle. Then at least 3 of the 20 samples must differ once it has turned by 60 degrees.
    EXPECT_GT(bright, dark * 1.1f);
    int changed = 0;
    for (size_t i = 0; i < row.size(); ++i) changed += std::abs(row[i] - later[i]) > 0.05f;
    EXPECT_GT(changed, 2);
}

TEST_F(PictureTest, CamerasLeaveOutWhatTheyAreTold) {
    MeshRenderer& box = PutBox({0, 0, 12}, Vector3(2), {.Family = "Flat"});
    box.GetObject().SetLayer(9);
    Environment::FogOn = false;
    auto isSeen = [&] { return Brightness(See(Picture(), {0, 0, 12})) > 0.9f; };
    EXPECT_TRUE(isSeen());
    // The box is about 21 away from the camera, beyond the 10 that its layer may now be seen.
    _camera.CullDistances[9] = 10;
    EXPECT_FALSE(isSeen());
    // 0 takes the limit away again, so that the layer mask alone must hide the box in the next
    // check.
    _camera.CullDistances[9] = 0;
    _camera.Layers = ~(1u << 9);
    EXPECT_FALSE(isSeen());
    _camera.Layers = ~0u;
    Object& before = Object::Create("before"); // BeforeDrawing may still set the matrix, which affects only culling
    Camera::BeforeDrawing.Subscribe(
        before, [](Camera& camera) { camera.SetCullingMatrix(Perspective(5, 1, 0.3f, 300) * camera.WorldToCamera()); });
    EXPECT_FALSE(isSeen());
    before.DestroyNow();
    // The camera keeps the last matrix it was given, even after the subscriber has gone, so it has
    // to be taken away explicitly.
    _camera.SetCullingMatrix(std::nullopt);
    box.SetEnabled(false);
    EXPECT_FALSE(isSeen());
    box.SetEnabled(true);
    EXPECT_TRUE(isSeen());
}

TEST_F(PictureTest, FogSwallowsWhatIsFarAndBrightThingsGlow) {
    Environment::FogColor = {0.2f, 0.3f, 0.6f, 1};
    Environment::FogStart = 10, Environment::FogEnd = 100;
    Look({0, 1, 0}, 0);
    PutBox({-1, 1, 8}, Vector3(1), {.Family = "Flat"});
    MeshRenderer& far = PutBox({12, 1, 110}, Vector3(8), {.Family = "Flat"});
    // The lift is about 18.2 at this distance. The bend takes the same amount off again, which
    // brings the box down to the height of the eye.
    far.GetObject().SetPosition(
        {12, 1 + 0.003f * (std::pow(12.0f, 1.85f) + std::pow(110.0f, 1.85f)), 110}); // back to where it was before the bend
    // Just left of the near box, whose edge is at x = -1.5: dark without glow, and reached by its
    // light with glow.
    Vector2 beside = _camera.WorldToPixel({-1.7f, 1, 8});
    Picture picture;
    EXPECT_GT(Brightness(See(picture, {-1, 1, 8})), 0.95f);
    // At 110 the box is beyond the end of the fog at 100, so its white must have given way to the
    // fog's red of 0.2, while the box at 8 is before the start and stays white.
    EXPECT_NEAR(See(picture, far.GetObject().Position()).r, 0.2f, 0.02f);

    Environment::Glow->Active = true;
    Environment::Glow->Threshold = 0.2f;
    EXPECT_GT(Brightness(Picture().At(beside)), Brightness(picture.At(beside)) + 0.02f);
    // Glow belongs to the shared environment and would brighten the pictures of later tests.
    Environment::Glow->Active = false;
}

// A second camera draws into an image that lies on a canvas: previews, the minimap, the game itself on a slow phone.
TEST_F(PictureTest, ACanvasShowsWhatAnotherCameraSees) {
    // At x = 100 the box is far outside the main camera's view, so red in the middle of the screen
    // can only come through the image.
    PutBox({100, 0, 5}, Vector3(3), {.Family = "Flat", .Tint = {1, 0, 0, 1}});
    auto& other = Object::Create("preview", {{100, 0, 0}, {}}).Add<Camera>();
    auto image = std::make_shared<RenderImage>(64, 64);
    other.SetTarget(image);
    auto& canvas = Object::Create("canvas").Add<Canvas>();
    auto& shown = Object::Create("shown", &canvas.GetObject()).Add<CameraImage>();
    Rectangle::Of(shown).SetSize({300, 300});
    shown.SetImage(image);
    App::RunFrame();
    Picture picture;
    EXPECT_GT(picture.At({Picture::Width / 2, Picture::Height / 2}).r, 0.9f);
    EXPECT_LT(picture.At({Picture::Width / 2, Picture::Height / 2}).g, 0.1f);
    // Beside the box the image must show something else, which tells a real view from an area
    // filled with red.
    EXPECT_LT(picture.At({Picture::Width / 2 + 60, Picture::Height / 2}).r, 0.5f);
}

// Portraits stand before a window's own picture.
TEST_F(PictureTest, APreviewKeepsItsClearBackgroundInTheRain) {
    _camera.Background = {1, 1, 1, 1};
    auto& portrait = Object::Create("portrait", {{100, 0, 0}, {}}).Add<Camera>();
    portrait.Background = {0, 0, 0, 0};
    portrait.SetTarget(std::make_shared<RenderImage>(64, 64));
    Object::Create("feet", {{100, -1, 5}, {}}).Add<GroundShade>();
    auto& canvas = Object::Create("canvas").Add<Canvas>();
    auto& shown = Object::Create("shown", &canvas.GetObject()).Add<CameraImage>();
    Rectangle::Of(shown).SetSize({300, 300});
    shown.SetImage(portrait.Target());
    ShaderGlobals::Values().Set(PropertyOf("_Wetness"), 1.0f);
    App::RunFrame();
    // A spot inside the image but above its middle, where the portrait has nothing but its clear
    // background. The white of the main camera must come through there, in spite of the wetness
    // and the shade at the feet.
    Color behind = Picture().At({Picture::Width / 2, Picture::Height / 2 + 40});
    ShaderGlobals::Values().Set(PropertyOf("_Wetness"), 0.0f);
    EXPECT_GT(Brightness(behind), 0.5f);
}

// A phone cannot afford a draw call for each mesh, and a long game uses more meshes than the shared buffers hold.
TEST_F(PictureTest, ShapesOfWhichThereIsOneShareTheirCalls) {
    // Each round makes 43 new shapes, 1075 in all, and 50 things; things 43 to 49 use shapes 0 to
    // 6 a second time.
    constexpr int rounds = 25, columns = 10, rows = 5, kinds = 43; // more shapes in all than have room; some of them twice
    Environment::FogOn = false;
    for (int round = 0; round < rounds; ++round) {
        std::vector<std::pair<Object*, bool>> things;
        std::array<std::shared_ptr<Mesh>, kinds> shapes;
        for (int i = 0; i < columns * rows; ++i) {
            // The color depends on the shape and changes with each round. If a shape were drawn
            // from data left by an earlier round, it could show the wrong color.
            bool isRed = (i % kinds + round) % 2;
            Color tint = isRed ? Color{1, 0, 0, 1} : Color{0, 0, 1, 1};
            Vector3 at(float(i % columns) - 4.5f, 0, 1.2f * float(i / columns));
            // The tint goes into the piece, while the material is the same for each thing, so that
            // they differ only in their meshes and can share calls.
            if (i < kinds) shapes[size_t(i)] = JoinPieces("piece", {{.Size = Vector3(0.6f), .Tint = tint}});
            things.emplace_back(&Put(shapes[size_t(i % kinds)], at, Vector3(1), {}).GetObject(), isRed);
        }
        Picture picture;
        EXPECT_LT(Drawing::Calls(), 20);
        for (auto [thing, isRed] : things) {
            // 0.3 is half the height of a piece, so this looks at the middle of its top.
            Color seen = See(picture, thing->Position() + Vector3(0, 0.3f, 0));
            EXPECT_EQ(seen.r > seen.b, isRed) << round;
            thing->DestroyNow();
        }
    }
}

// Cinematic ones cover the game while they are on.
TEST_F(PictureTest, CamerasDrawOntoTheScreenInTheirOrder) {
    Environment::FogOn = false;
    _camera.Background = {1, 0, 0, 1};
    auto& other = Object::Create("other").Add<Camera>();
    other.Background = {0, 0, 1, 1};
    // Nothing stands in the scene, so the color tells whose background was drawn last. The camera
    // with the higher order comes later and covers the other.
    auto shown = [] { return Picture().At({Picture::Width / 2, Picture::Height - 2}); };
    other.Order = 1;
    EXPECT_GT(shown().b, 0.9f);
    other.Order = -1;
    EXPECT_GT(shown().r, 0.9f);
    other.Order = 1;
    other.SetEnabled(false);
    EXPECT_GT(shown().r, 0.9f);
}

// Tires leave it on the road when their car has gone.
TEST_F(PictureTest, ADetachedTrailStaysAndFades) {
    Environment::FogOn = false;
    Object& car = Object::Create("car", {{-2, 1, 3}, FromEuler({0, 90, 0})});
    auto& trail = Object::Create("tire", &car).Add<TrailRenderer>();
    trail.WidthFactor = 0.5f;
    trail.Colors.Keys = {{0, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}};
    // Nine stops from x = -2 to 2, each drawn so that the trail takes it up. The brightness is
    // measured later at x = 0, the middle of the way.
    for (int i = 0; i <= 8; ++i) {
        car.SetPosition({-2 + 0.5f * float(i), 1, 3});
        Picture();
    }
    trail.Emits = false;
    // Must come before the car is destroyed, as children go with their parent; keeping the world
    // pose leaves the trail where it lies.
    trail.GetObject().SetParent(nullptr, Keep::World);
    car.DestroyNow();
    auto brightness = [&] { return Brightness(See(Picture(), {0, 1, 3})); };
    float fresh = brightness();
    EXPECT_GT(fresh, 0.8f);
    for (int i = 0; i < 30; ++i) App::RunFrame();
    EXPECT_LT(brightness(), fresh * 0.7f);
    for (int i = 0; i < 40; ++i) App::RunFrame();
    EXPECT_LT(brightness(), 0.1f);
}

// The map's second coordinates hold a district's slot and a kind of object. A wave of color runs over a captured district.
TEST_F(PictureTest, TheMapShowsItsDistrictsAndTheirWave) {
    const Color districts[] = {{1, 0, 0, 1}, {0, 1, 0, 1}}, kinds[] = {{0, 0, 0, 1}};
    ShaderGlobals::SetArray(PropertyOf("_DistrictColors"), districts);
    ShaderGlobals::SetArray(PropertyOf("_MapObjectColors"), kinds);
    auto& canvas = Object::Create("canvas").Add<Canvas>();
    auto& map = Object::Create("map", &canvas.GetObject()).Add<Image>();
    map.OnBuild = [](std::vector<UiVertex>& triangles) { // two districts side by side
        triangles.clear();
        for (float slot : {0.0f, 1.0f})
            for (Vector2 corner : {Vector2(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
                triangles.push_back({(corner + Vector2(slot - 1, -0.5f)) * 200, {1, 1, 1, 1}, {Vector2(), Vector2(slot, 0)}});
    };
    Material& look = map.OwnMaterial();
    look.Family = "Map";
    // Takes x in units of the canvas, counted from the middle of the screen, and scales it to
    // pixels by the ratio of the two heights.
    auto at = [](float x) { return Picture().At({Picture::Width / 2 + x * Picture::Height / Canvas::Height, Picture::Height / 2}); };
    EXPECT_GT(at(-100).r, 0.5f);
    EXPECT_GT(at(100).g, 0.5f);

    look.Set(PropertyOf("_CircleDistrictMaskIndex"), 1.0f);
    look.Set(PropertyOf("_CircleCenterPosition"), map.GetObject().Position());
    look.Set(PropertyOf("_CircleDistrictColor"), Color{0, 0, 1, 1});
    // 100 canvas units turned into world units, because the center is given in world space too.
    // With the center on the border of the districts, x = 60 is inside the circle and 140 outside;
    // -60 is inside as well but belongs to slot 0, which the mask leaves out.
    look.Set(PropertyOf("_CircleRadius"), 100 * Canvas::WorldHeight / Canvas::Height);
    EXPECT_GT(at(60).b, 0.5f) << "the wave is there";
    EXPECT_GT(at(140).g, 0.5f) << "it has not come so far";
    EXPECT_GT(at(-60).r, 0.5f) << "another district";
}

// Moving the image's second texture coordinates runs a shine over it.
TEST_F(PictureTest, AHighlightRunsOverAnImage) {
    auto& canvas = Object::Create("canvas").Add<Canvas>();
    auto& image = Object::Create("image", &canvas.GetObject()).Add<Image>();
    Rectangle::Of(image).SetSize({600, 200});
    image.SetColor({0.2f, 0.2f, 0.2f, 1});
    image.OwnMaterial().Family = "Interface";
    float shift = 0;
    image.OnBuild = [&](std::vector<UiVertex>& triangles) {
        // The image reaches from -300 to 300, so the coordinate runs from -1 to 1 before the
        // shift. The shine lies where it is 0: a shift of 0.5 moves it 150 units to the right.
        for (UiVertex& vertex : triangles) vertex.Uv[1] = {vertex.Position.x / 300 - shift, 0};
    };
    for (float share : {-0.5f, 0.0f, 0.5f}) {
        shift = share;
        // The shift is a captured variable that the image can't watch, so it has to be told to
        // build its triangles again.
        image.MarkChanged();
        // The upper limit keeps out what is brighter than the shine, such as the fog color with
        // its 0.87.
        Vector2 shine = Picture().MiddleOf([](Color color) { return Brightness(color) > 0.5f && Brightness(color) < 0.78f; });
        EXPECT_NEAR(shine.x, Picture::Width / 2 + share * 300 * Picture::Height / Canvas::Height, 3);
    }
}

TEST(PaceTest, FramesAreNeverMoreThanWantedAndLostOnesAreNotCaughtUpWith) {
    using std::chrono::milliseconds;
    Pace pace;
    Pace::Moment start = pace.Next(Pace::Moment(milliseconds(1000)), 50);
    // 50 frames a second are 20 ms apart, so a call after 5 ms has to wait until 20.
    EXPECT_EQ(pace.Next(start + milliseconds(5), 50), start + milliseconds(20));
    EXPECT_EQ(pace.Next(start + milliseconds(90), 50), start + milliseconds(90)) << "it took too long";
    // Counted from the late frame at 90, not from the missed ones, so the next is due at 110. At
    // 25 a second the step grows to 40 ms, which gives 150 below.
    EXPECT_EQ(pace.Next(start + milliseconds(91), 50), start + milliseconds(110));
    EXPECT_EQ(pace.Next(start + milliseconds(111), 25), start + milliseconds(150));
}

TEST_F(PictureTest, TheSunCastsBlueShadowsAndTheNightLightsWindows) {
    PutBox({0, -0.5f, 5}, {40, 1, 40}, {.Family = "Ground", .Tint = {0.7f, 0.7f, 0.7f, 1}});
    PutBox({-4, 2, 0}, {1, 4, 1}, {});
    PutBox({0, 3, 12}, {14, 6, 8}, {.Family = "Wall", .Tint = {0.8f, 0.5f, 0.3f, 1}, .Shop = 1});
    Picture day;
    // The sun shifts a shadow by about 0.71 in x and 0.66 in z for each unit of height. From the
    // post at (-4, 0), a height of 2.1 falls on (-2.5, 1.4), well below its top at 4.
    Color lit = See(day, {3, 0, 0}), shadow = See(day, {-2.5f, 0, 1.4f}); // the sun stands in the south-west
    EXPECT_GT(Brightness(lit), Brightness(shadow) * 1.25f);
    // Compares blue with red within each color, so that the shadow must be bluer and not just
    // darker.
    EXPECT_GT(shadow.b / shadow.r, lit.b / lit.r * 1.05f);

    Vector3 pane(1.7f, 1.8f, 8);
    ShaderGlobals::Values().Set(Interior, 1.0f);
    Picture night;
    EXPECT_GT(See(night, pane).r, See(day, pane).r + 0.3f);
    // Only the windows may change: the lit ground has to keep its red.
    EXPECT_LT(std::abs(See(night, {3, 0, 0}).r - lit.r), 0.02f);
}

// Patterns are computed from positions: a division by zero shows as black, and a forgotten one as a single color.
TEST_F(PictureTest, EveryPatternVariesAroundItsColor) {
    constexpr Color Gray{0.6f, 0.6f, 0.6f, 1};
    std::vector<MaterialConfig> patterns;
    for (StoneBond bond :
        {StoneBond::Slabs, StoneBond::Courses, StoneBond::Herringbone, StoneBond::Setts, StoneBond::Planks, StoneBond::Tiles})
        patterns.push_back({.Tint = Gray, .Joint = 0.5f, .Bond = bond, .Variety = 0.3f, .Wear = 1});
    for (SoilKind soil : {SoilKind::Earth, SoilKind::Grass, SoilKind::Sand, SoilKind::Asphalt})
        patterns.push_back({.Tint = Gray, .Patch = 1, .Soil = soil, .Wear = 1});
    MeshRenderer& block = PutBox({0, 1, 0}, {6, 2, 4}, {.Tint = Gray});
    Picture plain;
    for (const MaterialConfig& pattern : patterns) {
        SCOPED_TRACE(&pattern - patterns.data());
        block.SetMaterials({MakeMaterial(pattern)});
        Picture picture;
        for (Vector3 start : {Vector3(-2.5f, 2, -1.5f), Vector3(-2.5f, 1.3f, -2)}) { // the top, and a side
            float least = INFINITY, most = 0;
            for (Vector3 point = start; point.x < 2.5f; point.x += 0.03f) {
                // Dividing by the plain block at the same pixel takes out light and fog and leaves
                // the pattern. Black would give a ratio near 0, and a single color a spread of 0,
                // so both fail below.
                float ratio = Brightness(See(picture, point)) / Brightness(See(plain, point));
                least = std::min(least, ratio), most = std::max(most, ratio);
            }
            EXPECT_GT(least, 0.7f);
            EXPECT_LT(most, 1.3f);
            EXPECT_GT(most - least, 0.03f);
        }
    }
}

TEST_F(PictureTest, WaterFoamsAtTheShoreAndDarkensWithDepth) {
    PutBox({0, -0.5f, 10}, {80, 1, 80},
        {.Family = "Water", .Tint = {0.1f, 0.3f, 0.6f, 1}, .Second = Color{0.3f, 0.7f, 0.7f, 1}, .Land = {99, 0, 2}});
    Picture picture;
    // The mean of ten places side by side, so that a single ripple or patch of foam doesn't decide
    // the result.
    auto along = [&](float z) {
        float sum = 0;
        for (int x = -5; x < 5; ++x) sum += Brightness(See(picture, {float(x), 0, z}));
        return sum / 10;
    };
    EXPECT_GT(along(1.05f), along(4) + 0.1f);
    EXPECT_GT(along(4), along(20) + 0.05f);
}

// A street from where the player sees it: black, flat or unlit it would be another one.
TEST_F(PictureTest, TheStreetLooksAsItDid) {
    // The street below names materials and meshes from this kit, so it has to be read first, and
    // without complaints.
    EXPECT_THAT(Content::Load("content/config/kit").Texts(), ElementsAre());
    const char* street = R"({name: street, children: [
    {at: [0, -0.25, 0], MeshRenderer: {Mesh: Box, Size: [200, 0.5, 200], Materials: [asphalt]}},
    {at: [26, 0, 30], MeshRenderer: {Mesh: Box, Size: [40, 0.3, 62], Materials: [pavement]}},
    {at: [0, 0, 0.4], MeshRenderer: {Mesh: Box, Size: [11.55, 0.04, 2.9], Materials: [zebra]}},
    {at: [16, 0.15, 7], box: {Size: [12, 13, 12], Material: plaster_shop}},
    {at: [13.3, 2.5, 0.3], MeshRenderer: {Mesh: Awning, Size: [8, 0.75, 1.35], Materials: [cloth_green]}},
    {at: [-18, 0, 14], box: {Size: [12, 9, 20], Material: brick}},
    {at: [10.6, 0.15, -0.3], MeshRenderer: {Mesh: tree_round, Materials: [leaves]}, GroundShade: {}},
    {at: [6.5, 0.15, 5], turn: 90, MeshRenderer: {Mesh: street_lamp, Materials: [white]}},
    {at: [-2, 0, 9], MeshRenderer: {Mesh: car_sedan, Materials: [yellow]}},
]})";
    EXPECT_THAT(Content::Read("templates/street.txt", street).Texts(), ElementsAre());
    Clone(Content::Get<Object>("street"));
    _camera.GetObject().SetPose({{9.67f, 7.04f, -5.88f}, FromEuler({38, -17, 0})});

    // The mean colors of 8 x 4 fields, the lowest first.
    constexpr int Columns = 8, Rows = 4;
    static constexpr uint32_t known[Rows][Columns] = {{0x5C6987, 0x5B6987, 0x596684, 0x566382, 0x606B84, 0x7D869C, 0x9AA0B0, 0xAAACB5},
        {0x717C96, 0x818BA2, 0x8F98AC, 0xB4B9C4, 0xC4CFC5, 0x86B36B, 0x83A698, 0x84B3B3},
        {0x6F7185, 0x6A7690, 0x646C7B, 0x68738F, 0xC7CECE, 0xB5C688, 0xC5A58A, 0xDAAE8D},
        {0x755655, 0x6B4C4B, 0x4F4743, 0x444D60, 0x616775, 0xC0B6A4, 0xBAB39E, 0xCABDA2}};
    Picture picture;
    std::string all;
    float farthest = 0;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            constexpr int Wide = Picture::Width / Columns, High = Picture::Height / Rows;
            Vector3 sum;
            for (int y = 0; y < High; ++y)
                for (int x = 0; x < Wide; ++x) {
                    Color color = picture.At({float(column * Wide + x), float(row * High + y)});
                    // Each field has 80 x 90 pixels. Weighting each by 255 / 7200 makes the sum a
                    // mean from 0 to 255, ready to compare with the table.
                    sum += Vector3(color.r, color.g, color.b) * (255.0f / (Wide * High));
                }
            uint32_t rgb = known[row][column];
            // Takes red, green and blue out of the packed number: 0x5C6987 becomes 92, 105 and
            // 135.
            Vector3 before(float(rgb >> 16), float(rgb >> 8 & 255), float(rgb & 255)), change = sum - before;
            farthest = std::max({farthest, std::abs(change.x), std::abs(change.y), std::abs(change.z)});
            char text[16];
            // Writes the means in the form of the table, row by row, so that the failure message
            // can replace it after an intended change.
            std::snprintf(text, sizeof text, "0x%06X, ", int(sum.x) << 16 | int(sum.y) << 8 | int(sum.z));
            all += text;
        }
        all += "\n";
    }
    // The worst single channel of all fields decides; it may be off by about 10 of 255.
    EXPECT_LT(farthest, 255 * 0.04f) << "If it is meant to look like that:\n" << all;
}

TEST_F(PictureTest, WhatIsBrokenShowsInPinkAndIsNamed) {
    Environment::FogOn = false;
    auto isPink = [](Color color) { return color.r > 0.3f && color.b > 0.25f && color.g < 0.1f; };
    auto broken = std::make_shared<Mesh>();
    broken->Name = "dented_car";
    broken->Vertices = {{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}};
    // Three vertices have the indexes 0 to 2, so the 3 points past the end. The mesh must not be
    // drawn with it, but pink has to show around its bounds, whose middle is at (-3, 0.5, 4) in
    // the world.
    broken->Parts = {{0, 1, 3}};
    broken->Bounds = {{0, 0.5f, 0}, Vector3(1)};
    Object& car = Put(broken, {-3, 0, 4}, Vector3(1), {}).GetObject();
    EXPECT_LT(Distance(Picture().MiddleOf(isPink), PlaceOf({-3, 0.5f, 4})), 8);
    EXPECT_THAT(_log, ElementsAre(HasSubstr("dented_car is broken: vertex 3 of 3")));
    // Has to go before the next check, or its pink would be averaged with that of the second
    // thing.
    car.DestroyNow();

    _log.clear();
    PutBox({3, 0, 4}, Vector3(1), {.Id = "letters", .Family = "Text"});
    EXPECT_LT(Distance(Picture().MiddleOf(isPink), PlaceOf({3, 0, 4})), 8);
    EXPECT_THAT(_log, ElementsAre(HasSubstr("Box can't be drawn with letters: Text")));

    _log.clear();
    Font missing("/nowhere/Lost.ttf");
    EXPECT_THAT(_log, ElementsAre(HasSubstr("No font at /nowhere/Lost.ttf")));
    // Even without its file the font gives letters a width and a painted box, so text keeps its
    // room.
    EXPECT_GT(missing.Find('A').Advance, 0.4f);
    EXPECT_GT(missing.Painted(U'é').Box.Size.y, 0.5f);
}

// A face is made from a skull. Without it a weak phone would show eyes in the air.
TEST_F(PictureTest, TheSimplestFormOfAMeshKeepsWhatItIsMadeFrom) {
    EXPECT_THAT(Content::Read("config/faces.txt", R"(
Mesh {Id: test_skull, Pieces: [{Shape: BevelledBox, Size: 0.4}]}
Mesh {Id: test_face, From: test_skull, Pieces: [{Shape: Panel, Size: [0.1, 0.1, 1], At: [0, 0, -0.21]}]})")
                    .Texts(),
        ElementsAre());
    std::shared_ptr<Mesh> face = MeshNamed("test_face"), simplest = CoarseForm(*face);
    ASSERT_TRUE(simplest);
    EXPECT_LT(simplest->Parts[0].size(), face->Parts[0].size());
    // The skull is 0.4 wide and the panel only 0.1. If the simple form lost the skull, its half
    // size would shrink from about 0.2 to 0.05.
    EXPECT_LT(Distance(simplest->Bounds.HalfSize, face->Bounds.HalfSize), 0.01f);
}

TEST_F(PictureTest, MistakesInMeshesAndMaterialsHaveTheirLine) {
    const char* text = R"(
Mesh {Id: kite, Pieces: [
    {Shape: Bal, Size: 1},
    {Size: [1, 0, 1]},
]}
Material {Id: steel, Family: Plian})";
    EXPECT_THAT(Content::Read("config/kites.txt", text).Texts(),
        ElementsAre("config/kites.txt:3: MeshPiece.Shape: there is no shape Bal; did you mean Ball?",
            "config/kites.txt:4: MeshPiece.Size: must be more than 0 on each axis",
            "config/kites.txt:6: Material.Family: there is no family Plian; did you mean Plain?"));
}

} // namespace
