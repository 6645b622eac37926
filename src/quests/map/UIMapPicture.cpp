/*
 * Turns the level's plan into the triangles of the map picture. DrawLevel builds them once in
 * metres, cuts them to the districts and projects them to viewport coordinates; Build then only
 * fits the stored result into the current rectangle and color.
 */
#include "quests/map/UIMapPicture.h"

#include "hud/minimap/MinimapPlan.h"
#include "platform/ui/Cut.h"
#include "quests/map/MapCameraController.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <algorithm>

namespace Vantor {

void UIMapPicture::DrawLevel(const MapCameraController& camera, const Function<int(const std::string&)>& slotOf) {
    // The triangles are in metres on the ground until the last step.
    auto addQuad = [&](Vector3 center, Vector3 size, float yaw, int slot, int kind) {
        // Two triangles per quad. For a size of 10 by 4 without a turn, the corner (1, -1) lies at
        // (5, -2) from the center.
        for (Vector2 corner : {Vector2(-1, -1), {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}}) {
            Vector3 point = center + FromEuler({0, yaw, 0}) * (size * Vector3(corner.x, 0, corner.y) / 2);
            _plan.push_back({{point.x, point.z}, {}, {Vector2(), Vector2(float(slot), float(kind))}});
        }
    };
    std::vector<std::pair<Rect, int>> districts;
    for (const auto& district : Services::Get<LevelPreprocessConfig>().DistrictSpecifications)
        for (const Rect& area : district.XzRects) districts.emplace_back(area, slotOf(district.Id));

    _plan.clear();
    for (const auto& [area, slot] : districts) {
        Vector2 center = area.Min + area.Size / 2;
        addQuad({center.x, 0, center.y}, {area.Size.x, 0, area.Size.y}, 0, slot, 0);
    }
    for (const auto& [pieceKind, piece] : ReadLevelPlan()) {
        int kind = _objectKinds.ValueOr(pieceKind);
        if (Contains(_neutralKinds, pieceKind)) {
            // Neutral pieces belong to no district: they are added once, uncut, with slot -1.
            addQuad(piece.At, piece.Size, piece.Turn.y, -1, kind);
            continue;
        }
        for (const auto& [area, slot] : districts) {
            // Only the triangles from here on belong to this piece, so the cuts leave earlier ones
            // alone.
            size_t first = _plan.size();
            addQuad(piece.At, piece.Size, piece.Turn.y, slot, kind);
            Vector2 max = area.Min + area.Size;
            // Each side keeps what lies within the area: for x from 10 to 30 these are x - 10 >= 0
            // and 30 - x >= 0. A piece across two districts thus appears in both, each part with
            // its own slot.
            for (HalfPlane side : {HalfPlane{{1, 0}, -area.Min.x}, {{0, 1}, -area.Min.y}, {{-1, 0}, max.x}, {{0, -1}, max.y}})
                CutTriangles(_plan, side, first);
        }
    }
    // Comes last because the cuts compare against areas in metres.
    for (UiVertex& vertex : _plan) vertex.Position = camera.WorldToViewportPoint({vertex.Position.x, 0, vertex.Position.y});
    MarkChanged();
}

void UIMapPicture::Build(std::vector<UiVertex>& into) const {
    Rect place = Place();
    for (const UiVertex& vertex : _plan) into.push_back({place.Min + vertex.Position * place.Size, GetColor(), vertex.Uv});
}

} // namespace Vantor
