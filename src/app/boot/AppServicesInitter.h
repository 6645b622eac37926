#pragma once

#include "core/services/ServicesInitter.h"
#include "ui/developer/UIDebugConsoleVisualiser.h"
#include "ui/widgets/UILoadingView.h"

#include <string>

namespace Vantor {

class ServiceMakers;

// Composes the services that live as long as the app, and hosts their routines: these survive every change of level.
class AppServicesInitter final : public ServicesInitter {
public:
    const ServiceLifetime& GetServiceLifetime() const override { return ServiceLifetime::App; }

    static void Describe(Describer<AppServicesInitter>& type) {
        type.Rank(0)
            .Fields<&AppServicesInitter::_blackScreen, &AppServicesInitter::_cinematicStripes, &AppServicesInitter::_loadingView,
                &AppServicesInitter::_debugConsole, &AppServicesInitter::_needsUpdateWords>();
    }

    void ShowError(std::string_view reason);

    void ShowNeedsUpdate() { ShowError(_needsUpdateWords); }

protected:
    void OnAwake() override;

private:
    void AddServices(ServiceMakers& makers);

    Ref<Image> _blackScreen;
    Ref<Object> _cinematicStripes;
    Ref<UILoadingView> _loadingView;
    Ref<UIDebugConsoleVisualiser> _debugConsole;
    std::string _needsUpdateWords; // the saved game comes from a newer build
};

// The last component of the boot scene. It starts the app's services; loading the boot scene again has no effect.
class AppServicesRunner final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<AppServicesRunner>&) {}
};

} // namespace Vantor
