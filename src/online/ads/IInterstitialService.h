/*
 * Lets callers ask whether a full-screen ad is ready, show it, and learn through a callback
 * whether it succeeded or which of three errors stopped it.
 */
#pragma once

#include "core/services/Services.h"
#include "online/ads/AdShowResult.h"
#include "platform/time/Task.h"

#include <string_view>

namespace Vantor {

enum class InterstitialShowError { AlreadyShowing, Unavailable, Failed };
using InterstitialShowResult = AdShowResult<InterstitialShowError>;

// Shows full-screen ads in breaks of play.
class IInterstitialService : public IService {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
    virtual bool IsInterstitialAvailable() const = 0;
    virtual void Show(std::string placement, std::string uniqueId, AdShowCallback<InterstitialShowError> callback) = 0; // calls back once
};

struct InterstitialPlacements {
    // ThrottledInterstitialService passes this as both placement and unique id.
    static constexpr std::string_view Default = "ad_interstitial_default";
};

} // namespace Vantor
