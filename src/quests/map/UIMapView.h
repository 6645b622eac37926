#pragma once

#include "core/persistence/GangType.h"
#include "hud/banners/UIDialogWindow.h"
#include "platform/base/Tables.h"
#include "quests/map/UIMapIcon.h"
#include "quests/map/UIMapPicture.h"
#include "quests/map/UIMapWidgets.h"
#include "story/DistrictState.h"
#include "ui/root/UIElement.h"
#include "world/streaming/BusinessId.h"

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor {

enum class UIMapViewRoadRendererHandle : int {}; // identifies one route line; never reused

// The full-screen world map: a picture that is dragged and zoomed, with icons, routes and the gangs' districts. MapPresenter drives it.
// Places are map points: (0, 0) is the picture's lower left corner, (1, 1) its upper right.
class UIMapView final : public UIElement {
public:
    struct DistrictBinding {
        std::string DistrictId;
        std::vector<int> ShaderIndex; // its slots in the material
        Ref<UIMapViewDistrictLabel> Label; // optional

        static void Describe(Describer<DistrictBinding>& type) {
            using B = DistrictBinding;
            type.Fields<&B::DistrictId, &B::ShaderIndex>().Optional<&B::Label>();
        }
    };

    struct GangDistrictBinding {
        Vantor::GangType GangType = Vantor::GangType::None;
        Color GangColor;
        Ref<UIMapViewBossIcon> BossIcon; // optional
        Vector2 InitialAnchorPosition; // of the boss icon, recorded at creation

        static void Describe(Describer<GangDistrictBinding>& type) {
            using B = GangDistrictBinding;
            type.Fields<&B::GangType, &B::GangColor>().Optional<&B::BossIcon>();
        }
    };

    using Icons = std::span<const MapIconSpecification>;

    Event<> CloseButtonClick, QuestLineNavigationTargetClick;
    Event<const BusinessId&> LoopedBusinessIconClick;

    bool IsShown() const { return IsActiveSelf(); }

    Rectangle& TapTutorial() const { return *_tapTutorial; } // not used in this city

    void PointAt(const UIMapIcon* icon); // with the tutorial's hand; null: no more

    void DrawLevel(const MapCameraController& camera); // once, before the first Show
    void Show(const MapIconSpecification& playerIconSpecification, Vector2 startMapCameraViewportPoint, float normalizedScale);
    void Hide();

    void SetCloseButtonVisibility(bool isAllowed) { _closeButton->SetActive(isAllowed); }

    void SetScaleVisibility(bool isAllowed) { _scaleSlider->SetActive(isAllowed); }

    // Icons. Each Set replaces the icons of its kind, or of its business.
    void SetLockedBusinessIcons(Icons specifications) { SetIcons(specifications, *_lockedBusinessIconPrefab); }

    void SetLoopedBusinessIcons(const BusinessId& businessId, Icons specifications);
    void ClearLoopedBusinessIcons(const BusinessId& businessId);

    void SetQuestLineNavigationTargetIcons(Icons specifications) { SetIcons(specifications, *_questLineNavigationTargetIconPrefab); }

    void ClearQuestLineNavigationTargetIcons() { SetQuestLineNavigationTargetIcons({}); }

    void SelectLoopedBusinessIcons(const BusinessId& businessId);
    void UnselectLoopedBusinessIcons(); // not used in this city
    UIMapIcon* FindLoopedBusinessIcon(const BusinessId& businessId) const; // the first shown, or null
    void StartIconBounce(const BusinessId& businessId);
    void StopIconBounce(const BusinessId& businessId);

    // Routes
    UIMapViewRoadRendererHandle CreateRoadRenderer() { return PopRoadRenderer(*_roadRendererPrefab); }

    UIMapViewRoadRendererHandle CreateOffRoadRenderer() { return PopRoadRenderer(*_offRoadRendererPrefab); }

    void DestroyRoadRenderer(UIMapViewRoadRendererHandle rendererHandle); // ignores an unknown handle
    void SetRoadPoints(UIMapViewRoadRendererHandle rendererHandle, Color roadColor, std::span<const Vector2> points);

    // Zoom and scrolling. A raw scale lies in the slider's range, a normalized one between 0 and 1.
    void SetScale(float scale);
    void Scroll(Vector2 mapCameraViewportPoint); // as near to the middle as the picture allows
    float NormalizedToRawScale(float normalizedScale) const;
    float RawToNormalizedScale(float scale) const;
    Vector2 ViewportToMapImageLocalPoint(Vector2 mapCameraViewportPoint) const;
    Vector2 MapCameraViewportPointToScrollNormalizedPosition(Vector2 mapCameraViewportPoint, float scale) const;

    // Districts and bosses. The routines run in real time.
    using DistrictGangs = std::span<const std::pair<DistrictState, GangType>>; // all districts of the city
    void SetMapState(DistrictGangs districtGangs);
    static float GetCapturedShare(DistrictGangs districtGangs); // as the bosses' bars show it: full once only one district is left
    std::span<const int> GetIndex(std::string_view districtId) const; // empty for an unknown district
    Color GetDistrictColor(GangType gang, bool locked) const;
    void SetDistrictProgress(std::string_view districtId, float share); // of the way to its capture, as dots on its label
    Routine AnimateDistrictCaptured(std::string districtId);
    Routine AnimateGangFill(GangType gangType, std::string lanceWords);
    Routine IncreaseIconPercentage(GangType gang, float newPercentage);
    Routine AnimateWave(Color fillColor, Vector3 spreadPosition, int districtIndex, float waveTime); // index -1 fills all districts

    static constexpr float GetCaptureInitialZoom() { return 0.75f; }

    static constexpr float GetGangFillInitialZoom() { return 0.9f; }

    void CrossHead(int bossIndex) { _progressPanel->CrossHead(bossIndex); }

    void UnlockLastBoss() { _progressPanel->UnlockLastBoss(); }

    void OnPrepared() override;
    void OnCreated() override;
    void OnLateFrame() override;

    static void Describe(Describer<UIMapView>& type) {
        using V = UIMapView;
        type.Fields<&V::_scaleSlider, &V::_scrollRect, &V::_mapImage, &V::_iconsParent, &V::_roadRenderersParent, &V::_closeButton,
            &V::_tapTutorial, &V::_playerIconPrefab, &V::_lockedBusinessIconPrefab, &V::_loopedBusinessIconPrefab,
            &V::_questLineNavigationTargetIconPrefab, &V::_roadRendererPrefab, &V::_offRoadRendererPrefab>();
        type.Fields<&V::_districtBindings, &V::_gangDistrictBindings, &V::_lockedColor, &V::_mapObjectColors, &V::_colorsDebugMode,
            &V::_districtColorsDebug, &V::_window, &V::_progressPanel>();
    }

private:
    friend void Check(const UIMapView& map, Problems& problems);

    struct IconStorage {
        std::vector<Ref<UIMapIcon>> Active, Pool;
    };

    struct RoadRendererContext {
        const Polyline* Prefab = nullptr;
        Ref<Polyline> Instance;
    };

    void SetIcons(Icons specifications, const UIMapIcon& iconPrefab);
    UIMapIcon& PopMapIcon(const UIMapIcon& iconPrefab, const MapIconSpecification& specification);
    void PushMapIcon(UIMapIcon& icon, IconStorage& storage);
    void ClearActiveIcons(IconStorage& storage);
    void OnLoopedBusinessIconClick(UIMapIcon& icon);
    UIMapViewRoadRendererHandle PopRoadRenderer(const Polyline& prefab);
    void PlaceContent(Vector2 position);
    const GangDistrictBinding& GetGangBinding(GangType gang) const;

    Ref<Slider> _scaleSlider;
    Ref<ScrollView> _scrollRect; // boss icons stay inside its rectangle
    Ref<UIMapPicture> _mapImage;
    Ref<Object> _iconsParent, _roadRenderersParent; // both cover the picture
    Ref<UIButton> _closeButton;
    Ref<Rectangle> _tapTutorial;
    const UIMapIcon *_playerIconPrefab = nullptr, *_lockedBusinessIconPrefab = nullptr, *_loopedBusinessIconPrefab = nullptr,
                    *_questLineNavigationTargetIconPrefab = nullptr;
    const Polyline *_roadRendererPrefab = nullptr, *_offRoadRendererPrefab = nullptr;

    std::vector<DistrictBinding> _districtBindings;
    std::vector<GangDistrictBinding> _gangDistrictBindings;
    Color _lockedColor;
    std::vector<Color> _mapObjectColors; // by the picture's kinds of object
    bool _colorsDebugMode = false; // shows _districtColorsDebug, to check the slots
    std::vector<Color> _districtColorsDebug;
    Ref<UIDialogWindow> _window;
    Ref<UIMapViewProgressPanel> _progressPanel;

    OrderedMap<const UIMapIcon*, IconStorage> _iconStoragesByPrefab;
    OrderedMap<Ref<UIMapIcon>, BusinessId> _loopedBusinessIdsByIcon;
    OrderedMap<UIMapViewRoadRendererHandle, RoadRendererContext> _roadRendererContexts;
    OrderedMap<const Polyline*, std::vector<Ref<Polyline>>> _roadRendererPools;
    int _lastRoadRendererHandle = 0;
    Tween _wave;
};

} // namespace Vantor
