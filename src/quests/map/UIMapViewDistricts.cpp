// The districts, boss icons and capture animations of UIMapView.
#include "quests/map/UIMapView.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Enums.h"
#include "platform/time/Clock.h"
#include "platform/ui/Canvas.h"

#include <algorithm>
#include <array>

namespace Vantor {

void UIMapView::DrawLevel(const MapCameraController& camera) {
    // Only the first slot of a district is drawn into the picture; -1 stands for a district that
    // is unknown or has no slots.
    _mapImage->DrawLevel(camera, [this](const std::string& id) { return GetIndex(id).empty() ? -1 : GetIndex(id).front(); });
}

// The span looks into the binding's own vector, so it is valid only as long as the bindings stay
// unchanged.
std::span<const int> UIMapView::GetIndex(std::string_view districtId) const {
    const DistrictBinding* binding = FindBy(_districtBindings, districtId, &DistrictBinding::DistrictId);
    return binding ? std::span(binding->ShaderIndex) : std::span<const int>();
}

const UIMapView::GangDistrictBinding& UIMapView::GetGangBinding(GangType gang) const {
    const GangDistrictBinding* binding = FindBy(_gangDistrictBindings, gang, &GangDistrictBinding::GangType);
    if (!binding) throw InvalidOperation(Format("The map has no color for gang {0}", int(gang)));
    return *binding;
}

// Reports the gangs for which GetGangBinding would throw; None needs no binding.
void Check(const UIMapView& map, Problems& problems) {
    for (auto [gang, name] : MembersOf<GangType>())
        if (gang != GangType::None && !FindBy(map._gangDistrictBindings, gang, &UIMapView::GangDistrictBinding::GangType))
            problems.Add("gangDistrictBindings", Format("has no color for {0}", name));
}

// A locked district doesn't look up its gang, so only unlocked ones need a gang with a binding.
Color UIMapView::GetDistrictColor(GangType gang, bool locked) const { return locked ? _lockedColor : GetGangBinding(gang).GangColor; }

float UIMapView::GetCapturedShare(DistrictGangs districtGangs) {
    auto captured =
        std::ranges::count(districtGangs, DistrictLockState::Captured, [](const auto& entry) { return entry.first.DistrictLockState; });
    // One district is left out of the divisor: of 5 districts, 2 captured give 0.5, 4 give 1, and
    // 5 give 1.25, cut to 1. The inner max keeps the divisor at 1 for a list of one or none.
    return std::min(float(captured) / std::max(float(districtGangs.size()) - 1, 1.0f), 1.0f);
}

// Brings slot colors and boss icons in line with the given districts and ends a running wave.
void UIMapView::SetMapState(DistrictGangs districtGangs) {
    float share = GetCapturedShare(districtGangs);
    std::array<Color, MapMask::DistrictCountLimit> colors;
    // Slots that no listed district uses stay fully transparent.
    colors.fill({0, 0, 0, 0});
    for (const auto& [state, gang] : districtGangs) {
        bool isLocked = state.DistrictLockState == DistrictLockState::Locked;
        Color color = GetDistrictColor(gang, isLocked);
        // A slot outside the array throws here, including a negative one, which turns into a huge
        // index.
        for (int slot : GetIndex(state.DistrictId)) colors.at(size_t(slot)) = color;
        for (const GangDistrictBinding& binding : _gangDistrictBindings) {
            if (binding.GangType != gang || !binding.BossIcon) continue;
            // If a gang has several districts, the last one in the list decides the mode of its
            // icon.
            binding.BossIcon->SetMode(isLocked ? UIMapViewBossIcon::Mode::Locked : UIMapViewBossIcon::Mode::Progress);
            if (!isLocked) binding.BossIcon->SetProgress(share);
        }
    }
    for (const GangDistrictBinding& binding : _gangDistrictBindings) {
        bool hasDistrict = Contains(districtGangs, binding.GangType, &std::pair<DistrictState, GangType>::second);
        if (binding.BossIcon) binding.BossIcon->SetActive(hasDistrict);
    }
    ShaderGlobals::SetArray(PropertyOf("_MapObjectColors"), _mapObjectColors);
    // The debug mode replaces only the uploaded colors; the boss icons still show the real state.
    ShaderGlobals::SetArray(PropertyOf("_DistrictColors"), _colorsDebugMode ? std::span<const Color>(_districtColorsDebug) : colors);
    // The kill comes before the reset, or the tween would go on writing its own radius.
    _wave.Kill();
    _mapImage->OwnMaterial().Set(PropertyOf("_CircleRadius"), 0.0f);
}

// Boss icons follow the map, but never leave the screen.
void UIMapView::OnLateFrame() {
    auto area = Rectangle::Of(*_scrollRect).WorldCorners();
    for (const GangDistrictBinding& binding : _gangDistrictBindings) {
        if (!binding.BossIcon) continue;
        Rectangle& base = binding.BossIcon->BaseRectTransform();
        // Starting from the recorded place keeps the pushes from adding up and lets the icon
        // return once its place is in view again.
        base.SetAnchoredPosition(binding.InitialAnchorPosition);
        auto icon = base.WorldCorners();
        // For an area from 0 to 1000, an icon from -30 to 50 gives low = 30 and moves by 30; one
        // from 980 to 1060 gives high = -60 and moves by -60. An icon that is inside gives 0.
        auto push = [](float low, float high) { return low > 0 ? low : std::min(high, 0.0f); };
        Vector3 low = area[0] - icon[0], high = area[2] - icon[2];
        // The corners are in world units, but the anchored position is in those of the parent.
        Vector3 shift = base.GetObject().Parent()->VectorToLocal({push(low.x, high.x), push(low.y, high.y), 0});
        base.SetAnchoredPosition(binding.InitialAnchorPosition + Vector2(shift.x, shift.y));
    }
}

// All waves share one set of material values, so a new one replaces the last. The filled circle
// stays after the end until SetMapState resets the radius, so the new state should be set then.
Routine UIMapView::AnimateWave(Color fillColor, Vector3 spreadPosition, int districtIndex, float waveTime) {
    Material& material = _mapImage->OwnMaterial();
    PropertyId radius = PropertyOf("_CircleRadius");
    material.Set(PropertyOf("_CircleDistrictMaskIndex"), float(districtIndex));
    material.Set(PropertyOf("_CircleCenterPosition"), spreadPosition);
    material.Set(PropertyOf("_CircleDistrictColor"), fillColor);
    material.Set(radius, 0.0f);
    auto get = [&material, radius] { return material.Float(radius); };
    auto set = [&material, radius](float value) { material.Set(radius, value); };
    _wave.Kill();
    _wave = To<float>(*_mapImage, get, set, 15, waveTime).With(Ease::InQuad).On(TimeKind::Real);
    // Waits by the clock and not for the tween, so a killed wave still takes its full time here.
    co_await Seconds(waveTime, TimeKind::Real);
}

void UIMapView::SetDistrictProgress(std::string_view districtId, float share) {
    const DistrictBinding* binding = FindBy(_districtBindings, districtId, &DistrictBinding::DistrictId);
    // Rounds down: with 5 dots, a share of 0.5 fills 2, and the last dot needs a full share.
    if (binding && binding->Label) binding->Label->SetDots(int(share * float(binding->Label->DotCount())));
}

Routine UIMapView::AnimateDistrictCaptured(std::string districtId) {
    std::span<const int> slots = GetIndex(districtId);
    if (slots.empty()) throw InvalidOperation(Format("The map has no district {0}", districtId));
    // The wave spreads from the player's icon, so the map must be shown; without an active player
    // icon this throws.
    Vector3 center = _iconStoragesByPrefab.Get(_playerIconPrefab).Active.at(0)->GetObject().Position();
    co_await AnimateWave(GetGangBinding(GangType::Player).GangColor, center, slots.front(), 1.5f);
    const DistrictBinding* binding = FindBy(_districtBindings, districtId, &DistrictBinding::DistrictId);
    // Fills all dots and animates the last, so a label needs at least one. The routine doesn't
    // wait for this animation.
    if (binding->Label) StartRoutine(binding->Label->SetDotsAnimated(binding->Label->DotCount() - 1));
}

// The gang needs a binding with a boss icon. The slider is hidden meanwhile and returns only when
// the routine reaches its end.
Routine UIMapView::AnimateGangFill(GangType gangType, std::string lanceWords) {
    constexpr float waveTime = 2.5f, zoomTime = 1.5f; // s
    SetScaleVisibility(false);
    const GangDistrictBinding& binding = GetGangBinding(gangType);
    binding.BossIcon->Appear();
    // Outlasts the 0.5 s in which the icon grows in Appear.
    co_await Seconds(0.6f, TimeKind::Real);
    // Not awaited, so the wave and the zoom run side by side. The wave ends about 1 s after the
    // window opens.
    StartRoutine(AnimateWave(binding.GangColor, binding.BossIcon->CenterPivot().Position(), -1, waveTime));
    for (float time = 0; time < zoomTime; co_await NextFrame()) {
        time += Clock::RealDelta();
        // The share is taken of the wave's 2.5 s while the loop stops after 1.5 s, so it ends at
        // about 0.6 and the normalized scale at about 0.9 - 0.5 * 0.6 = 0.6.
        SetScale(NormalizedToRawScale(Lerp(GetGangFillInitialZoom(), 0.4f, Clamp01(time / waveTime))));
    }
    _window->SetActive(true);
    _window->Appear();
    _window->AnimateDialog(std::move(lanceWords), 0.01f, true);
    co_await Seconds(1.5f, TimeKind::Real);
    _window->Disappear();
    co_await Seconds(0.3f, TimeKind::Real);
    SetScaleVisibility(true);
}

Routine UIMapView::IncreaseIconPercentage(GangType gang, float newPercentage) {
    for (const GangDistrictBinding& binding : _gangDistrictBindings) {
        if (binding.GangType != gang || !binding.BossIcon) continue;
        co_await binding.BossIcon->AnimateProgress(newPercentage);
        // Leaves room for rounding just below 1; a share of 0.75 ends with the bar's animation.
        if (newPercentage <= 0.99f) continue;
        binding.BossIcon->SetMode(UIMapViewBossIcon::Mode::Complete);
        // Time for one full pulse of the Complete mode, 0.5 s each way.
        co_await Seconds(1, TimeKind::Real);
    }
}

} // namespace Vantor
