/*
 * Joins three sources by district id: areas from the level config, original owners from
 * DistrictConfigs, and lock states from Init and SetState. AddScene registers the views of a
 * loaded scene and hands each the state known at that moment, so Init has to run before it. Owners
 * and percentages are not stored but worked out from the states and the config on each call.
 */
#include "world/districts/DistrictService.h"

#include "core/geometry/VectorExtensions.h"
#include "core/persistence/StateServices.h"
#include "world/districts/DistrictConfigs.h"

namespace Vantor {

using Specification = LevelPreprocessConfig::DistrictSpecification;

static const DistrictConfigs& Configs() { return Content::Only<DistrictConfigs>(); }

// A district may consist of several rectangles. They lie on the ground plane, so the point's
// height does not matter.
static bool IsInside(const Specification& district, Vector3 worldPoint) {
    return std::ranges::any_of(district.XzRects, [&](const Rect& rect) { return rect.Contains(ToXZ(worldPoint)); });
}

void DistrictService::OnAwake() { _gameState = Services::Get<GameStateService>().HoldState(); }

void DistrictService::Init(std::span<const DistrictState> states) {
    for (const DistrictState& state : states) _states.Add(state.DistrictId, state.DistrictLockState);
}

void DistrictService::AddScene(Scene scene) {
    for (DistrictView* view : scene.Components<DistrictView>(Inactive::Skip)) {
        _districtViewsById.Add(view->DistrictId(), *view);
        // A district without an entry in _states is set up as locked.
        view->Init(_states.ValueOr(view->DistrictId(), DistrictLockState::Locked) == DistrictLockState::Locked);
    }
}

// Places

const std::string* DistrictService::TryGetDistrictIdByPoint(Vector3 worldPoint) const {
    for (const Specification& district : _level->DistrictSpecifications) {
        if (IsInside(district, worldPoint)) return &district.Id;
    }
    return nullptr;
}

bool DistrictService::IsPointInDistrict(Vector3 worldPoint, std::string_view districtId) const {
    return std::ranges::any_of(_level->DistrictSpecifications,
        [&](const Specification& district) { return district.Id == districtId && IsInside(district, worldPoint); });
}

bool DistrictService::IsPointInUnlockedDistrict(Vector3 worldPoint) const {
    // Tries each id that has an entry, whatever its state, so no point passes until Init or
    // SetState has filled the map.
    return std::ranges::any_of(_states, [&](const auto& state) { return IsPointInDistrict(worldPoint, state.Key); });
}

bool DistrictService::IsPointInUnlockedDistrictView(Vector3 worldPoint) const {
    return std::ranges::any_of(
        _states, [&](const auto& state) { return _districtViewsById.Contains(state.Key) && IsPointInDistrict(worldPoint, state.Key); });
}

// Owners

void DistrictService::SetState(const std::string& districtId, DistrictLockState lockState) {
    // Stored even when the view is not there yet: AddScene reads this state when the district's
    // scene arrives.
    _states[districtId] = lockState;
    DistrictView* view = GetDistrictById(districtId);
    if (lockState != DistrictLockState::Locked && view) view->CompleteUnlock();
}

bool DistrictService::IsCaptured(std::string_view districtId) const {
    return _states.ValueOr(districtId, DistrictLockState::Locked) == DistrictLockState::Captured;
}

// Only the Captured state makes the player the owner; in any other state the district still
// belongs to its configured gang.
GangType DistrictService::GetCurrentGangType(std::string_view districtId) const {
    return IsCaptured(districtId) ? GangType::Player : GetDistrictGangType(districtId);
}

// Throws for an id that the config lacks. GetCurrentGangType gets here only for districts that are
// not captured.
GangType DistrictService::GetDistrictGangType(std::string_view districtId) const { return Configs().GetIdBinding(districtId).GangType; }

std::vector<std::pair<DistrictState, GangType>> DistrictService::GetGangsByDistricts() const {
    std::vector<std::pair<DistrictState, GangType>> gangs;
    for (const auto& district : Configs().IdBindings) {
        DistrictLockState state = _states.ValueOr(district.DistrictId, DistrictLockState::Locked);
        gangs.push_back({{district.DistrictId, state}, GetCurrentGangType(district.DistrictId)});
    }
    return gangs;
}

void DistrictService::GetUnlockedDistrictIds(std::vector<std::string>& buffer) const {
    buffer.clear();
    for (const auto& [id, state] : _states) {
        if (state == DistrictLockState::Captured) buffer.push_back(id);
    }
}

float DistrictService::GetCapturedPercentage(GangType selectedGangType, int captureOffset) const {
    int count = 0, captured = 0;
    for (const auto& district : Configs().IdBindings) {
        if (district.GangType != selectedGangType) continue;
        ++count;
        if (IsCaptured(district.DistrictId)) ++captured;
    }
    // For a gang with three districts and an offset of 0, two captures give 2 / 2 = 1 and the
    // third gives 1.5. A gang with one district or none gives 0 whatever the offset, which also
    // avoids dividing by zero.
    return count > 1 ? static_cast<float>(captureOffset + captured) / static_cast<float>(count - 1) : 0;
}

// Walls and chapters

void DistrictService::GetAreaColliders(std::vector<Collider*>& buffer) const {
    for (const auto& [id, view] : _districtViewsById) {
        // The buffer receives plain pointers without ownership, so they must not be used after the
        // scene's colliders are gone.
        for (const Ref<Collider>& collider : view->WallColliders()) buffer.push_back(&*collider);
    }
}

DistrictView* DistrictService::GetDistrictById(std::string_view districtId) const { return _districtViewsById.ValueOr(districtId).Get(); }

bool DistrictService::IsLocked(std::string_view districtId) const {
    // Compares chapters only and ignores _states. With an UnlockChapter of 2, a player in chapter
    // 1 finds it locked and one in chapter 2 does not.
    return GetPlayerCurrentChapter() < Configs().GetIdBinding(districtId).UnlockChapter;
}

int DistrictService::GetPlayerCurrentChapter() const {
    const LevelQuestLineState* state = _gameState->QuestLineState.StatesByCityIndex.Find(1);
    // Without a quest line state the player counts as being in chapter 0, so IsLocked is false for
    // districts whose UnlockChapter is 0.
    return state ? state->ChapterIndex : 0;
}

} // namespace Vantor
