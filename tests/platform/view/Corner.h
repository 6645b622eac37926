/*
 * Builds a lit street scene in its constructor and hands out the camera that looks at it. The
 * steps fill the current scene one after another; the light comes before the camera, which takes
 * its background from the fog color. Nearly everything visible goes through Put, which makes an
 * object with a mesh, a size and a material. Light, sky, fog and world bend are global settings,
 * so the Corner built last decides them. Joined meshes are static and shared by later corners,
 * while plain materials are cached per Corner.
 */
#pragma once

#include "platform/scene/Object.h"
#include "platform/view/Camera.h"
#include "platform/view/Environment.h"
#include "platform/view/MaterialConfig.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"

#include <cstdlib>
#include <map>
#include <string>
#include <vector>

namespace Vantor::Platform {

// A street corner from code: what the picture tests and the benchmark look at.
class Corner {
public:
    enum class Hour { Morning, Day, Evening, Night };

    // Evening counts as dark for lamps and car lights, though the sky and the windows treat it
    // differently from night.
    explicit Corner(Hour hour = Hour::Day) : _isDark(hour == Hour::Night || hour == Hour::Evening), _hour(hour) {
        SetLight();
        AddStreets();
        AddHouses();
        AddProps();
        AddTraffic();
        AddPeople();
        SetCamera();
    }

    // The camera belongs to the scene, not to this class, so the reference is good only while its
    // object exists.
    Camera& Eye() { return *_camera; }

private:
    // Takes 0xRRGGBB and gives shares of 1 with full alpha: 0xFF9A5C becomes (1, 0.604, 0.361).
    // Red is not masked, so nothing may be set above the lower 24 bits.
    static Color Hex(uint32_t rgb) { return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1}; }

    std::shared_ptr<Material> Plain(uint32_t rgb, const char* family = "Plain") {
        // The key is the family and the color in decimal, such as "Ground5528168" for 0x545A68. A
        // new key starts out as null and is filled on the next line. Objects share the result, so
        // changing a property on it changes them all; things with settings of their own call
        // MakeMaterial instead.
        std::shared_ptr<Material>& material = _plain[family + std::to_string(rgb)];
        if (!material) material = MakeMaterial({.Family = family, .Tint = Hex(rgb)});
        return material;
    }

    MeshRenderer& Put(std::string_view shape, Vector3 at, Vector3 size, std::shared_ptr<Material> material, float yaw = 0) {
        // Here the place is the middle of the underside: it is raised by half the height, so a box
        // of height 0.5 at y -0.5 ends at the ground, y 0.
        return Put(ShapeNamed(shape), at + Vector3(0, size.y / 2, 0), size, std::move(material), yaw);
    }

    // Takes the place as it is, for joined meshes that bring their own origin, such as the foot of
    // a lamp or the shoulder of an arm. With a parent the place and turn are relative to it.
    MeshRenderer& Put(
        std::shared_ptr<Mesh> mesh, Vector3 at, Vector3 size, std::shared_ptr<Material> material, float yaw = 0, Object* parent = nullptr) {
        Object& object = Object::Create("thing", parent);
        object.SetLocalPosition(at);
        object.SetLocalRotation(FromEuler({0, yaw, 0}));
        auto& renderer = object.Add<MeshRenderer>();
        renderer.SetMesh(std::move(mesh));
        renderer.SetSize(size);
        renderer.SetMaterials({std::move(material)});
        return renderer;
    }

    void Shade(Object& object, Vector2 size, float fade, float strength) {
        auto& shade = object.Add<GroundShade>();
        shade.Size = size, shade.Fade = fade, shade.Strength = strength;
    }

    void SetLight() {
        struct Look {
            uint32_t Sun;
            float Intensity;
            Vector3 Turn;
            uint32_t Sky, Equator, Ground, Horizon, Top;
        };

        // One row per Hour in the order of the enum, as the hour is used as the index. A new hour
        // needs a row at the same position.
        static constexpr Look looks[] = {
            {0xFFC58A, 1.45f, {29, 66, 0}, 0x9BA6CC, 0xB89692, 0x68594E, 0xF3DCCB, 0x86B4E2},
            {0xFFE3B4, 1.55f, {46, 47, 0}, 0x97AFD8, 0xB09DA6, 0x6F5E53, 0xCFE3EA, 0x5FA9E0},
            {0xFF9A5C, 1.5f, {24, 302, 0}, 0x797EB0, 0x996D7E, 0x52454E, 0xF2B59A, 0x6F78C4},
            {0x8FB0FF, 0.55f, {53, 48, 0}, 0x40538D, 0x343E6A, 0x262B47, 0x34437E, 0x141C46},
        };
        const Look& look = looks[int(_hour)];
        Object& sun = Object::Create("sun");
        sun.SetRotation(FromEuler(look.Turn));
        auto& light = sun.Add<Light>();
        light.Tint = Hex(look.Sun), light.Intensity = look.Intensity;
        Environment::AmbientSky = Hex(look.Sky), Environment::AmbientEquator = Hex(look.Equator);
        // The horizon color is used for the fog, and SetCamera reads it again as background, so
        // distant houses fade into what lies behind them.
        Environment::AmbientGround = Hex(look.Ground), Environment::FogColor = Hex(look.Horizon);
        Environment::FogStart = 38, Environment::FogEnd = 150;
        Environment::Sky = std::make_shared<Material>();
        Environment::Sky->Set(PropertyOf("_TintColor"), Hex(look.Top));
        Environment::Sky->Set(PropertyOf("_SunColor"), Hex(look.Sun));
        Environment::Sky->Set(PropertyOf("_SunSize"), 2.0f);
        Environment::Sky->Set(PropertyOf("_SunBrightness"), 1.0f);
        // Only night switches this over; evening keeps the value of the day even though its lamps
        // are lit.
        Environment::Sky->Set(PropertyOf("_CubemapTransition"), _hour == Hour::Night ? 1.0f : 0.0f);
        // The bend needs this keyword and the two values below, and the camera asks for it as well
        // with BendsWorld.
        ShaderGlobals::SetKeyword("_WORLDBEND", true);
        ShaderGlobals::Values().Set(PropertyOf("_BendAmount"), 0.003f);
        ShaderGlobals::Values().Set(PropertyOf("_BendPower"), 1.85f);
    }

    void SetCamera() {
        Object& eye = Object::Create("camera");
        Quaternion turn = FromEuler({38, -17, 0});
        // This is the first person of AddPeople, 1.35 above the feet. Move both together, or the
        // picture loses its middle.
        Vector3 target = Vector3(7.6f, 1.5f, 0.9f);
        eye.SetRotation(turn);
        // Steps back 9 units against the view direction, so the target stays in the middle of the
        // picture whatever the turn is.
        eye.SetPosition(target - turn * Vector3(0, 0, 9));
        _camera = &eye.Add<Camera>();
        _camera->FieldOfView = 62;
        _camera->BendsWorld = true;
        _camera->Background = Environment::FogColor;
    }

    // The long street runs north between x -6 and 6, the other one west to east between z -14 and -2.
    void AddStreets() {
        auto asphalt = Plain(0x545A68, "Ground"), marking = Plain(0xE8E4D8, "Ground"), kerb = Plain(0xDEDAD2, "Ground");
        auto pavement = MakeMaterial({.Family = "Ground", .Tint = Hex(0xC3BFB8), .Second = Hex(0xB5ACA6), .Joint = 1.5f});
        // Its top is at y 0, the level of the roads. It reaches from z -75 to 175 and so lies
        // under all blocks.
        Put("Box", {0, -0.5f, 50}, {200, 0.5f, 250}, asphalt);
        auto block = [&](float x0, float x1, float z0, float z1) {
            Vector3 middle((x0 + x1) / 2, 0, (z0 + z1) / 2), size(x1 - x0, 0.14f, z1 - z0);
            Put("Box", middle, size, kerb);
            // Half a unit smaller and 0.02 higher than the kerb, which leaves a rim of 0.25 on
            // each side and keeps the two tops from flickering. The surface is at 0.16; things on
            // the pavement are placed at 0.15.
            Put("Box", middle, size + Vector3(-0.5f, 0.02f, -0.5f), pavement);
        };
        // Each block is 42 deep, so gaps remain from 40.8 to 52 and from 94 to 106, where side
        // streets cross.
        for (float z : {-1.2f, 52.0f, 106.0f}) {
            block(6, 60, z, z + 42);
            block(-60, -6, z, z + 42);
        }
        block(6, 60, -60, -14);
        block(-60, -6, -60, -14);
        // Markings are flat boxes rather than paint, just high enough to stay above the asphalt.
        constexpr float Thin = 0.02f;
        auto crossing = [&](Vector3 middle, bool isAlongX, int stripes) {
            for (int i = 0; i < stripes; ++i) {
                // Spreads the stripes evenly around the middle: with 11 of them the first is at
                // -5.25 and the last at 5.25, inside the 12 units of the road.
                float place = (float(i) - float(stripes - 1) / 2) * 1.05f;
                Vector3 at = middle + (isAlongX ? Vector3(place, 0, 0) : Vector3(0, 0, place));
                Put("Box", at, isAlongX ? Vector3(0.52f, Thin, 2.9f) : Vector3(2.9f, Thin, 0.52f), marking);
            }
        };
        for (float z : {0.4f, 42.0f, 54.0f, 96.0f}) crossing({0, 0, z}, true, 11);
        crossing({8.6f, 0, -8}, false, 11);
        crossing({-8.6f, 0, -8}, false, 11);
        Put("Box", {3, 0, 3.0f}, {5.6f, Thin, 0.35f}, marking);
        // Leaves out the dashes in the two side streets: 39 and 55.5 are drawn, 44.5 and 50 are
        // not.
        for (float z = 6; z < 120; z += 5.5f)
            if (std::abs(z - 48) > 7 && std::abs(z - 102) > 7) Put("Box", {0, 0, z}, {0.16f, Thin, 2.6f}, marking);
        // Starts at 13 to stay clear of the crossings at 8.6, whose stripes end at 10.05.
        for (float x = 13; x < 60; x += 5.5f)
            for (float side : {-1.0f, 1.0f}) Put("Box", {side * x, 0, -8}, {2.6f, Thin, 0.16f}, marking);
        Put("Cylinder", {-1.6f, 0, 4.6f}, {0.9f, Thin, 0.9f}, Plain(0x4A505E, "Ground"));
    }

    void AddHouses() {
        struct House {
            // At is the middle of the ground plan, Size its extent in x and z. The first house, 12
            // x 12 around (16, 7), has its west wall at x 10 and its south wall at z 1, from which
            // the awnings and signs below are measured.
            Vector2 At, Size;
            float Height;
            uint32_t Wall, Sign;
            float Column, Shop;
        };

        const House houses[] = {{{16, 7}, {12, 12}, 13, 0xEFD9B4, 0xE8622E, 2.7f, 1},
            {{15.5f, 20}, {11, 13}, 10, 0xC46A4A, 0x8E3B2F, 2.7f, 1}, {{16, 33}, {12, 11}, 16, 0xDDBE92, 0x2F7F79, 1.9f, 1},
            {{-16, 8}, {12, 14}, 13, 0xB85C42, 0x8E3228, 3.6f, 1}, {{-15.5f, 23}, {11, 15}, 10, 0xC46A4A, 0x8E3228, 2.7f, 1},
            {{-16, 35.5f}, {12, 9}, 14, 0xE8CFA6, 0xE8622E, 1.9f, 1}, {{16, 62}, {12, 16}, 17, 0xE8CFA6, 0x2F7F79, 2.7f, 1},
            {{-16, 62}, {12, 16}, 13, 0xEFD9B4, 0xB85C42, 2.7f, 1}, {{16, 80}, {12, 18}, 12, 0xD07C58, 0x8E3B2F, 3.6f, 1},
            {{-16, 80}, {12, 18}, 18, 0xC46A4A, 0x8E3B2F, 2.7f, 1}, {{16, 120}, {14, 26}, 16, 0xDDBE92, 0xE8622E, 2.7f, 1},
            {{-16, 120}, {14, 26}, 15, 0xE8CFA6, 0xE8622E, 2.7f, 1}, {{30, 8}, {14, 14}, 16, 0xC46A4A, 0x2F7F79, 2.7f, 1},
            {{-31, 8}, {16, 14}, 16, 0xDDBE92, 0x2F7F79, 2.7f, 1}};
        // How far the rooms are lit: not at all by day, about half in the evening and fully at
        // night.
        float interior = _hour == Hour::Night ? 1.0f : _hour == Hour::Evening ? 0.55f : 0.0f;
        for (const House& house : houses) {
            auto wall = MakeMaterial({.Family = "Wall",
                .Tint = Hex(house.Wall),
                .Second = Hex(house.Sign),
                .Column = house.Column,
                .Shop = house.Shop,
                .Interior = interior});
            Put("Box", {house.At.x, 0.14f, house.At.y}, {house.Size.x, house.Height, house.Size.y}, wall);
        }
        // Awnings fall away from their wall: 0 looks south, 90 west.
        auto awning = [&](Vector3 at, float width, float yaw, uint32_t color) {
            auto cloth = MakeMaterial({.Tint = Hex(color), .Second = Hex(0xF6F2E8), .Stripe = 0.9f});
            Put("Awning", at, {width, 0.75f, 1.35f}, cloth, yaw);
        };
        // 0.68 is about half the awning's depth of 1.35, so its back edge touches the wall at z 1.
        // A house that is moved or resized has to take its awning and sign along.
        awning({13.4f, 2.3f, 1.0f - 0.68f}, 4.4f, 0, 0x2F7F79);
        awning({10 - 0.68f, 2.3f, 7.5f}, 8, 90, 0x2F7F79);
        awning({10 - 0.68f, 2.3f, 20}, 9, 90, 0xF2B134);
        awning({-10 + 0.68f, 2.3f, 8.5f}, 3.8f, -90, 0x2F7F79);
        awning({-10 + 0.68f, 2.3f, 23}, 8, -90, 0xF2B134);
        awning({-14, 2.3f, 1.0f - 0.68f}, 5, 0, 0x2F7F79);
        // Signs use the same yaw as awnings. They stand 0.03 in front of the wall, so they do not
        // sink into it, and at 3.39 they clear the awnings, which end at 2.3 + 0.75 = 3.05.
        auto word = [&](const char* text, Vector3 at, float yaw) {
            Object& object = Object::Create("sign", {at, FromEuler({0, yaw, 0})});
            auto& sign = object.Add<WorldText>();
            sign.Text = text, sign.Size = 0.62f, sign.Tint = Hex(0xF6F2E8);
        };
        word("CAFE", {16.2f, 3.39f, 0.97f}, 0);
        word("BARBER", {-9.97f, 3.39f, 7}, -90);
        word("PIZZA", {-9.97f, 3.39f, 22}, -90);
        word("TOOLS", {-13, 3.39f, 0.97f}, 0);
        word("BOOKS", {9.97f, 3.39f, 20}, 90);
    }

    void AddProps() {
        auto tree = [&](Vector3 at, float size, uint32_t leaves) {
            Put("Pipe", at, {0.26f, 1.9f, 0.26f}, Plain(0x9A5B36));
            // The yaw depends on z, so crowns along the street are not all turned the same way.
            // Size scales the crowns but not the trunk.
            Shade(Put("Ball", at + Vector3(0, 1.35f, 0), Vector3(2.5f, 2.2f, 2.5f) * size, Plain(leaves), at.z * 50).GetObject(),
                {0.3f, 0.3f}, 0.8f, 0);
            Put("Ball", at + Vector3(-0.5f * size, 1.2f, 0.2f), Vector3(1.6f, 1.4f, 1.6f) * size, Plain(leaves), 40);
            // The shade gets an empty object on the ground, because the trunk's own object sits at
            // half its height.
            Shade(Object::Create("foot", {at, {}}), {0.2f, 0.2f}, 0.7f, 0.5f);
        };
        tree({10.4f, 0.15f, 0.2f}, 0.95f, 0x5FAE4E);
        tree({-8.5f, 0.15f, 0.8f}, 1.1f, 0x6FAE4E);
        for (float z : {14.0f, 27.0f, 58.0f, 70.0f, 86.0f}) {
            tree({7.6f, 0.15f, z + 3}, 1, z == 58 ? 0xE3A643 : 0x86BD52);
            tree({-7.6f, 0.15f, z}, 1.1f, 0x5B9E57);
        }
        // Built once per process and kept. It may hold only what is the same for every Corner, so
        // the light state goes into the material and not into the mesh.
        static const std::shared_ptr<Mesh> lamp =
            JoinPieces("lamp", {{"Pipe", {0.14f, 5.4f, 0.14f}, {0, 2.7f, 0}, {}, Hex(0x2B2E38)},
                                   {"Box", {1.5f, 0.1f, 0.12f}, {0.7f, 5.4f, 0}, {}, Hex(0x2B2E38)},
                                   {"Box", {0.6f, 0.06f, 0.2f}, {1.2f, 5.33f, 0}, {}, Hex(0xFFF2CF), Tinted::Lamp}});
        // A material of its own instead of one from Plain, since its light property depends on the
        // hour. Lamps and traffic lights share it.
        auto lit = MakeMaterial({});
        lit->Set(PropertyOf("_Lights"), _isDark ? 1.0f : 0.0f);
        for (float z : {5.0f, 19.0f, 33.0f, 60.0f, 76.0f}) {
            // The arm of the lamp points to +x. On the right side it is turned by 180 so that it
            // hangs over the road like those on the left.
            Put(lamp, {6.5f, 0.15f, z + 4}, Vector3(1), lit, 180);
            Put(lamp, {-6.5f, 0.15f, z - 1}, Vector3(1), lit);
        }
        static const std::shared_ptr<Mesh> planter =
            JoinPieces("planter", {{"BevelledBox", {2.6f, 0.5f, 0.7f}, {0, 0.25f, 0}, {}, Hex(0xD9602F)},
                                      {"Ball", {0.66f, 0.6f, 0.66f}, {-0.9f, 0.62f, 0}, {}, Hex(0x79B83E)},
                                      {"Ball", {0.66f, 0.6f, 0.66f}, {-0.3f, 0.62f, 0}, {0, 50, 0}, Hex(0xE2607C)},
                                      {"Ball", {0.66f, 0.6f, 0.66f}, {0.3f, 0.62f, 0}, {0, 90, 0}, Hex(0x79B83E)},
                                      {"Ball", {0.66f, 0.6f, 0.66f}, {0.9f, 0.62f, 0}, {0, 20, 0}, Hex(0x79B83E)}});
        Shade(Put(planter, {13.2f, 0.15f, -0.7f}, Vector3(1), Plain(0xFFFFFF)).GetObject(), {2.6f, 0.7f}, 0.4f, 0.5f);
        Shade(Put(planter, {8.6f, 0.15f, 8}, Vector3(1), Plain(0xFFFFFF), 90).GetObject(), {2.6f, 0.7f}, 0.4f, 0.5f);
        Shade(Put(planter, {-8.9f, 0.15f, 5}, Vector3(1), Plain(0xFFFFFF), 90).GetObject(), {2.6f, 0.7f}, 0.4f, 0.5f);
        std::vector<MeshPiece> planks{{"Box", {0.12f, 0.44f, 0.6f}, {-0.8f, 0.22f, 0}, {}, Hex(0x2B2E38)},
            {"Box", {0.12f, 0.44f, 0.6f}, {0.8f, 0.22f, 0}, {}, Hex(0x2B2E38)}};
        // Four slats of 0.13 at steps of 0.16, which leaves gaps of 0.03 and centers the seat on z
        // 0.
        for (int i = 0; i < 4; ++i) planks.push_back({"Box", {2, 0.06f, 0.13f}, {0, 0.47f, -0.24f + float(i) * 0.16f}, {}, Hex(0xE09037)});
        for (int i = 0; i < 2; ++i) planks.push_back({"Box", {2, 0.13f, 0.06f}, {0, 0.66f + float(i) * 0.18f, 0.34f}, {}, Hex(0xE09037)});
        static const std::shared_ptr<Mesh> bench = JoinPieces("bench", planks);
        Shade(Put(bench, {16, 0.15f, 0}, Vector3(1), Plain(0xFFFFFF)).GetObject(), {2, 0.6f}, 0.4f, 0.4f);
        // Only the red box is marked as a lamp; amber and green keep their dark colors at any
        // hour. The boxes stand 0.02 proud of the housing, whose front is at z -0.18.
        static const std::shared_ptr<Mesh> lights =
            JoinPieces("lights", {{"Pipe", {0.16f, 2.6f, 0.16f}, {0, 1.3f, 0}, {}, Hex(0x2B2E38)},
                                     {"BevelledBox", {0.42f, 1.15f, 0.36f}, {0, 2.7f, 0}, {}, Hex(0x2B2E38)},
                                     {"Box", {0.24f, 0.24f, 0.02f}, {0, 3.05f, -0.19f}, {}, Hex(0xF0442E), Tinted::Lamp},
                                     {"Box", {0.24f, 0.24f, 0.02f}, {0, 2.7f, -0.19f}, {}, Hex(0x6B5426)},
                                     {"Box", {0.24f, 0.24f, 0.02f}, {0, 2.35f, -0.19f}, {}, Hex(0x24563F)}});
        Put(lights, {6.4f, 0.15f, 0.8f}, Vector3(1), lit);
        static const std::shared_ptr<Mesh> bin = JoinPieces("bin", {{"Box", {0.55f, 0.8f, 0.55f}, {0, 0.4f, 0}, {}, Hex(0x1F7A6C)},
                                                                       {"Box", {0.62f, 0.1f, 0.62f}, {0, 0.84f, 0}, {}, Hex(0x26303A)}});
        Shade(Put(bin, {7, 0.15f, 6}, Vector3(1), Plain(0xFFFFFF)).GetObject(), {0.5f, 0.5f}, 0.35f, 0.5f);
        Shade(Put(bin, {-7.2f, 0.15f, 11}, Vector3(1), Plain(0xFFFFFF)).GetObject(), {0.5f, 0.5f}, 0.35f, 0.5f);
    }

    // The car faces +z, with pale lamps in front and red ones behind, and stands with its wheels
    // on y 0. Pieces marked Tinted::Material take their color from the material, so one mesh
    // serves cars of every color.
    static std::shared_ptr<Mesh> CarMesh() {
        constexpr Color dark{0.12f, 0.13f, 0.17f, 1}, glass{0.18f, 0.26f, 0.34f, 1}, light{0.79f, 0.8f, 0.83f, 1}, paint{1, 1, 1, 1};
        std::vector<MeshPiece> pieces{{"Box", {1.7f, 0.2f, 3.9f}, {0, 0.32f, 0}, {}, dark},
            {"BevelledBox", {1.88f, 0.56f, 4.1f}, {0, 0.66f, 0}, {}, paint, Tinted::Material},
            {"TaperedBox", {1.72f, 0.58f, 2.45f}, {0, 1.23f, -0.25f}, {}, glass},
            {"Box", {1.42f, 0.1f, 2.02f}, {0, 1.55f, -0.25f}, {}, paint, Tinted::Material}};
        // The sign is used for two axes: left and right for pillars, mirrors and lamps, front and
        // rear for bumpers and the dark boxes around the wheels.
        for (float side : {-1.0f, 1.0f}) {
            pieces.push_back({"Box", {0.05f, 0.62f, 0.12f}, {side * 0.785f, 1.23f, -0.25f}, {0, 0, side * 16.5f}, paint, Tinted::Material});
            pieces.push_back({"Box", {0.12f, 0.12f, 0.16f}, {side * 1.0f, 1.02f, 0.75f}, {}, paint, Tinted::Material});
            pieces.push_back({"Box", {1.9f, 0.16f, 0.16f}, {0, 0.48f, side * 2.06f}, {}, light});
            pieces.push_back({"Box", {0.36f, 0.15f, 0.04f}, {side * 0.66f, 0.74f, 2.05f}, {}, {1, 0.97f, 0.85f, 1}, Tinted::Lamp});
            pieces.push_back({"Box", {0.36f, 0.15f, 0.04f}, {side * 0.66f, 0.74f, -2.05f}, {}, {0.9f, 0.15f, 0.12f, 1}, Tinted::Lamp});
            pieces.push_back({"Box", {1.9f, 0.42f, 0.86f}, {0, 0.55f, side * 1.28f}, {}, dark});
            for (float end : {-1.0f, 1.0f}) {
                // Turned by 90 about z, so the axle lies along x. A wheel 0.7 across at height
                // 0.35 just touches the road, and the hub is 0.02 longer than the tyre to show on
                // both sides.
                pieces.push_back({"Cylinder", {0.7f, 0.26f, 0.7f}, {side * 0.84f, 0.35f, end * 1.28f}, {0, 0, 90}, dark});
                pieces.push_back({"Cylinder", {0.36f, 0.28f, 0.36f}, {side * 0.84f, 0.35f, end * 1.28f}, {0, 0, 90}, light});
            }
        }
        return JoinPieces("car", pieces);
    }

    void AddTraffic() {
        static const std::shared_ptr<Mesh> car = CarMesh();
        auto add = [&](Vector3 at, float yaw, uint32_t color) -> MeshRenderer& {
            // A material per car rather than a cached one, because each carries its own color and
            // light state.
            auto paint = MakeMaterial({.Tint = Hex(color)});
            paint->Set(PropertyOf("_Lights"), _isDark ? 1.0f : 0.0f);
            MeshRenderer& renderer = Put(car, at, Vector3(1), paint, yaw);
            Shade(renderer.GetObject(), {1.8f, 4.1f}, 0.55f, 0.6f);
            return renderer;
        };
        // Yaw 180 heads south at negative x and 0 north at positive x, so traffic keeps to the
        // right.
        add({-3.2f, 0, 9}, 180, 0x2398E8);
        MeshRenderer& taxi = add({3, 0, 12.5f}, 0, 0xF2C400);
        // SetMaterials replaces the whole list, so the paint has to be handed over again in front
        // of the added mark.
        taxi.SetMaterials({taxi.Materials()[0], MakeMaterial({.Family = "Mark", .Tint = Hex(0xFFFFFF)})});
        add({-5, 0, -4.5f}, 78, 0xE8391E);
        add({-3.2f, 0, 21}, 180, 0xE8E2D2);
        add({3, 0, 33}, 0, 0x3BA870);
        add({-3, 0, 48}, 90, 0xE8391E);
        add({3, 0, 62}, 0, 0x2F7FC4);
    }

    void AddPeople() {
        static const std::shared_ptr<Mesh> trunk =
            JoinPieces("trunk", {{"Trunk", {0.58f, 0.6f, 0.34f}, {0, 1.06f, 0}, {}, {1, 1, 1, 1}, Tinted::Material}});
        constexpr Color dark{0.13f, 0.09f, 0.08f, 1}, white{1, 1, 1, 1};
        static const std::shared_ptr<Mesh> head =
            JoinPieces("head", {{"Box", {0.44f, 0.44f, 0.42f}, {0, 0.22f, 0}, {}, white, Tinted::Skin},
                                   {"Box", {0.48f, 0.16f, 0.46f}, {0, 0.4f, 0}, {}, white, Tinted::Hair},
                                   {"Box", {0.48f, 0.3f, 0.12f}, {0, 0.3f, -0.18f}, {}, white, Tinted::Hair},
                                   {"Box", {0.06f, 0.1f, 0.02f}, {-0.1f, 0.2f, 0.21f}, {}, dark},
                                   {"Box", {0.06f, 0.1f, 0.02f}, {0.1f, 0.2f, 0.21f}, {}, dark}});
        // Arm and leg hang down from their origin, which is the shoulder or the hip. Turning the
        // object then swings the limb from there instead of about its middle.
        static const std::shared_ptr<Mesh> arm =
            JoinPieces("arm", {{"Box", {0.17f, 0.32f, 0.22f}, {0, -0.14f, 0}, {}, white, Tinted::Material},
                                  {"Box", {0.155f, 0.28f, 0.2f}, {0, -0.42f, 0}, {}, white, Tinted::Skin}});
        static const std::shared_ptr<Mesh> leg =
            JoinPieces("leg", {{"Box", {0.23f, 0.66f, 0.27f}, {0, -0.33f, 0}, {}, white, Tinted::Material},
                                  {"Box", {0.25f, 0.14f, 0.4f}, {0, -0.69f, 0.06f}, {}, {0.93f, 0.91f, 0.87f, 1}}});
        // The place is at the feet: 0.15 on the pavement and 0 on the road. Parts are children of
        // the person, so their heights count from there.
        auto add = [&](Vector3 at, float yaw, float swing, uint32_t shirt, uint32_t trousers, uint32_t skin, uint32_t hair) {
            Object& person = Object::Create("person", {at, FromEuler({0, yaw, 0})});
            Shade(person, {0.45f, 0.35f}, 0.35f, 0.55f);
            auto top = MakeMaterial({.Tint = Hex(shirt)}), below = MakeMaterial({.Tint = Hex(trousers)});
            // Skin and hair travel on the shirt's material, as trunk, head and arms share it. The
            // legs have no such pieces and need only the trousers' color.
            top->Set(PropertyOf("_SkinColor"), Hex(skin));
            top->Set(PropertyOf("_HairColor"), Hex(hair));
            Put(trunk, {}, Vector3(1), top, 0, &person);
            Put(head, {0, 1.36f, 0}, Vector3(1), top, 0, &person);
            for (float side : {-1.0f, 1.0f}) {
                // The side turns the swing around for the other arm, and the legs below use the
                // opposite sign, so an arm goes forward with the leg of the other side. A negative
                // swing shows the other half of the stride.
                Put(arm, {side * 0.375f, 1.34f, 0}, Vector3(1), top, 0, &person)
                    .GetObject()
                    .SetLocalRotation(FromEuler({side * swing, 0, side * 6}));
                // The sole is 0.76 below the hip, so a straight leg ends exactly at the person's
                // feet.
                Put(leg, {side * 0.14f, 0.76f, 0}, Vector3(1), below, 0, &person)
                    .GetObject()
                    .SetLocalRotation(FromEuler({side * -swing, 0, 0}));
            }
        };
        add({7.6f, 0.15f, 0.9f}, -10, 10, 0xE5383B, 0x3A5C8C, 0xC98A5E, 0x4A2A1E);
        add({3.4f, 0, 0.6f}, -95, 28, 0xA9C4E8, 0x2C3448, 0xE0A878, 0x8A4F2A);
        add({-0.4f, 0, 0.2f}, 80, -30, 0x7FC4B0, 0x262C3E, 0xC98A5E, 0x221C22);
        add({-8.3f, 0.15f, 3}, -150, 24, 0xB9A0D8, 0x2C3448, 0xE8B48A, 0xE0B040);
        add({-8.2f, 0.15f, 9.5f}, 20, 24, 0xE8A0A8, 0x4A5878, 0xE0A878, 0x3A2A22);
        add({8.0f, 0.15f, 6.5f}, 170, 20, 0xF0EBDC, 0x3E78B8, 0x8A5A3C, 0x1E1A1E);
        add({8.9f, 0.15f, 5}, 20, 24, 0xB8E0C0, 0xE8DCC8, 0xE0A878, 0xB8622E);
    }

    bool _isDark;
    Hour _hour;
    // Not owned; SetCamera fills it as the last step of the constructor.
    Camera* _camera = nullptr;
    std::map<std::string, std::shared_ptr<Material>> _plain;
};

} // namespace Vantor::Platform
