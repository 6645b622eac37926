#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "platform/base/Tables.h"
#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"
#include "ui/root/UIElementsPack.h"
#include "ui/root/UIPreviewCameras.h"
#include "ui/root/WindowPresentersChecker.h"

#include <concepts>
#include <vector>

namespace Vantor {

// The root of a level's UI. It creates all views in its awake hook, which runs after those of the plain services, so services fetch their
// views in their start hooks: UISystem::Get<UISettingsView>().
class UISystem final : public SceneServiceOf<UISystem>, public IAwake {
public:
    static UISystem& Instance() { return Services::Get<UISystem>(); }

    // Returns the view of exactly that class, or throws KeyNotFound.
    template <std::derived_from<UIElement> T> static T& Get() { return static_cast<T&>(Instance().FindElement(TypeOf<T>())); }

    static Camera& GetUICamera() { return *Instance()._uiCamera; }

    static Canvas& GetCanvas() { return *Instance()._hudCanvas; } // the HUD's canvas

    static Canvas& GetCanvas(int index); // below 0: the first; beyond the end: the last

    static Rectangle& GetCanvasRect() { return Rectangle::Of(GetCanvas()); }

    static UICharacterCamera& GetCharacterCamera() { return *Instance()._characterCamera; }

    static UIPortraitCharacterCamera& GetPortraitCharacterCamera() { return *Instance()._portraitCharacterCamera; }

    static UIWeaponCamera& GetWeaponCamera() { return *Instance()._weaponCamera; }

    // Full-screen windows. Their services register them in their start hooks.
    void AddWindowPresenter(PresenterType type, IWindowPresenter& presenter) { _windowPresentersChecker.Add(type, presenter); }

    bool IsAnyWindowOpened() const { return _windowPresentersChecker.IsAnyOpened(); }

    // Like IsAnyWindowOpened, but the quest line's window does not count.
    bool IsWindowOpen() const {
        using enum PresenterType;
        return IsAnyOfPresenterOpen({Inventory, ClothShop, DailyQuests, Talents});
    }

    bool IsAnyOfPresenterOpen(std::initializer_list<PresenterType> types) const {
        return _windowPresentersChecker.IsAnyOfPresentersOpen(types);
    }

    // The camera and world bend that the conversions below use. The main camera's service hands them in when it wakes.
    void SetWorldView(const GameplayCameraWrapper& camera, float bendPower, float bendAmount);

    static const GameplayCameraWrapper& GetGameplayCamera() { return *Instance()._gameplayCamera; }

    // Conversions between the world, bent as it is drawn, and the screen. Viewport points run from 0 to 1 from the lower left, with the
    // metres ahead of the camera as z. UI positions are in units of the HUD's canvas, from its lower left corner.
    static Vector3 WorldToViewportPoint(Vector3 worldPoint);
    static Vector2 FromWorldToUI(Vector3 worldPosition);
    static Vector3 UIToViewport(Vector2 uiPosition);
    static Ray ViewportPointToRay(Vector3 viewportPoint);
    // Not used in this city.
    static Vector3 FromUIToWorldByPlane(Vector2 uiPosition, float planeHeight); // NaN if the ray is parallel to the plane
    static float CalculateDistanceToYPlane(const Ray& ray, float yPlane);

    static Vector3 ApplyWorldBend(Vector3 worldPoint, float bendPower, float bendAmount, Vector3 cameraPosition);
    static Vector3 RevertWorldBend(Vector3 bendWorldPoint, float bendPower, float bendAmount, Vector3 cameraPosition);
    static float CalculateWorldBendYShift(Vector3 worldPoint, float bendPower, float bendAmount, Vector3 cameraPosition);

    void OnAwake() override;

    static void Describe(Describer<UISystem>& type) {
        type.Fields<&UISystem::_pack, &UISystem::_canvasRoot, &UISystem::_uiCamera, &UISystem::_characterCamera,
            &UISystem::_portraitCharacterCamera, &UISystem::_weaponCamera>();
    }

private:
    UIElement& FindElement(const Type& type) const;
    void CreateCanvas(int index);
    void RegisterElement(UIElement& element); // under its own class; the first one wins

    const UIElementsPack* _pack = nullptr;
    Ref<Object> _canvasRoot;
    Ref<Camera> _uiCamera;
    Ref<UICharacterCamera> _characterCamera;
    Ref<UIPortraitCharacterCamera> _portraitCharacterCamera;
    Ref<UIWeaponCamera> _weaponCamera;

    OrderedMap<const Type*, Ref<UIElement>> _elements;
    std::vector<Ref<Canvas>> _canvases;
    Ref<Canvas> _hudCanvas;
    const GameplayCameraWrapper* _gameplayCamera = nullptr;
    float _bendPower = 1, _bendAmount = 0;
    WindowPresentersChecker _windowPresentersChecker;
};

} // namespace Vantor
