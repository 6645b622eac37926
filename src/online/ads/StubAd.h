#pragma once

#include "platform/base/Event.h"
#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "platform/time/Task.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <functional>
#include <string>
#include <string_view>

namespace Vantor {

// Covers the screen in place of an ad, and counts down.
class StubAdView final : public Component {
public:
    Event<> CloseClicked;

    void SetPlacement(std::string_view placement) { _placementLabel->SetText(_reasons.ValueOr(placement)); }

    void SetTimeRemaining(double seconds);
    void OnCreated() override;

    static void Describe(Describer<StubAdView>& type) {
        type.Fields<&StubAdView::_placementLabel, &StubAdView::_timeRemainingLabel, &StubAdView::_closeButton,
            &StubAdView::timeRemainingLabelFormat, &StubAdView::_reasons>();
    }

private:
    Ref<Label> _placementLabel, _timeRemainingLabel;
    Ref<UIButton> _closeButton;
    OrderedMap<std::string, std::string> _reasons; // what the player gets, by placement
    std::string timeRemainingLabelFormat = "{0:0.0}"; // of the seconds
};

// One kind of ad without a network: it takes some seconds to load, then it can be shown once. The game stands still behind it, as it does
// behind a real ad on a phone.
class StubAd final : public Owner {
public:
    enum class Ending { Finished, Closed }; // closed by its button: it can be shown again at once

    StubAd(std::string_view viewTemplate, float showSeconds) : _viewTemplate(viewTemplate), _showSeconds(showSeconds) {}

    Task<> InitAsync(CancellationToken token);

    bool IsShowing() const { return _isShowing; }

    bool IsAvailable() const { return _isLoaded && !_isShowing; }

    void Show(std::string placement, Function<void(Ending)> done);

private:
    static constexpr float LoadSeconds = 3;
    Routine Load();
    Routine RunShow(std::string placement, Function<void(Ending)> done);

    std::string _viewTemplate;
    float _showSeconds;
    Ref<StubAdView> _view;
    bool _isLoaded = false, _isShowing = false, _isCloseRequested = false;
};

} // namespace Vantor
