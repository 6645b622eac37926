/*
 * Holds no state: each call ignores its arguments and goes to NotYet with the name UILoadingView,
 * in whatever order the calls come.
 */
#pragma once

#include "core/services/ServiceMakers.h"

#include <string_view>

namespace Vantor {

// Drives the loading screen.
class LoadingPresenter final {
public:
    void SetProgress(float) { NotYet("UILoadingView"); }

    void AnimateProgress(float /*toProgress*/, float /*seconds*/) { NotYet("UILoadingView"); }

    void ShowLoading() { NotYet("UILoadingView"); }

    void HideLoading() { NotYet("UILoadingView"); }

    void ShowErrorMessage(std::string_view) { NotYet("UILoadingView"); }
};

} // namespace Vantor
