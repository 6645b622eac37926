/*
 * Plays a test ad: a view counts down in real time while the game is paused, and the callback
 * learns how it ended. InitAsync must come before Show, because it makes the view and starts the
 * first load.
 */
#include "online/ads/StubAd.h"

#include "core/services/Services.h"
#include "core/time/GameTimeService.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"

namespace Vantor {

void StubAdView::SetTimeRemaining(double seconds) {
    _timeRemainingLabel->SetText(Format(timeRemainingLabelFormat, static_cast<float>(seconds)));
}

void StubAdView::OnCreated() {
    _closeButton->Clicked.Subscribe(*this, [](StubAdView& view) { view.CloseClicked.Raise(); });
}

Task<> StubAd::InitAsync(CancellationToken token) {
    token.ThrowIfCancelled();
    _view = Clone(Content::Get<StubAdView>(_viewTemplate));
    _view->GetObject().SurviveSceneChanges();
    _view->SetActive(false);
    _view->CloseClicked.Subscribe(*this, [](StubAd& ad) { ad._isCloseRequested = true; });
    StartRoutine(Load());
    co_return;
}

Routine StubAd::Load() {
    co_await Seconds(LoadSeconds, TimeKind::Real);
    _isLoaded = true;
}

void StubAd::Show(std::string placement, Function<void(Ending)> done) {
    _isShowing = true;
    StartRoutine(RunShow(std::move(placement), std::move(done)));
}

Routine StubAd::RunShow(std::string placement, Function<void(Ending)> done) {
    double end = Clock::RealTime() + double(_showSeconds);
    // Drops a click left over from an earlier showing, which would end this one at once.
    _isCloseRequested = false;
    _view->SetPlacement(placement);
    _view->SetActive(true);
    Undo resumed = Services::Get<GameTimeService>().Pause();
    while (Clock::RealTime() < end && !_isCloseRequested) {
        _view->SetTimeRemaining(end - Clock::RealTime());
        co_await NextFrame();
    }
    _view->SetActive(false);
    resumed.Now();
    // Cleared before the callback runs, so that a callback asking for another ad does not meet
    // AlreadyShowing.
    _isShowing = false;
    // Time decides, not the click: with 1 second to show, a click at 0.4 gives Closed, but one
    // noticed after the second is up counts as Finished.
    if (Clock::RealTime() < end) {
        done(Ending::Closed);
        co_return;
    }
    _isLoaded = false;
    StartRoutine(Load());
    done(Ending::Finished);
}

} // namespace Vantor
