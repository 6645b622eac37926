/*
 * Declares a cooldown ring whose values are pushed in from outside, and an announcer that is
 * handed its rewards and then plays them. Init must come before ShowRoutine, which reads the
 * stored rewards and leaves them in place. Both types name the parts that they draw with in
 * Describe.
 */
#pragma once

#include "core/utility/Reward.h"
#include "core/utility/TimeSpanExtensions.h"
#include "hud/announcers/UIAnnouncers.h"
#include "hud/feedback/UIResourcesSplitter.h"
#include "hud/feedback/UIRewardItem.h"
#include "ui/overheads/UIOverheadElement.h"

namespace Vantor {

// The ring over an entrance that counts the cooldown down.
class UIDungeonOverhead final : public UIOverheadElement {
public:
    void SetCooldown(TimeSpan remaining, float fillAmount);

    static void Describe(Describer<UIDungeonOverhead>& type) {
        type.Base<UIOverheadElement>().Fields<&UIDungeonOverhead::_timerText, &UIDungeonOverhead::_imageRing>();
    }

private:
    Ref<Label> _timerText;
    Ref<Image> _imageRing;
    // No remaining time of zero or more gives -1, so the first SetCooldown writes the text.
    int64_t _shownSeconds = -1;
};

// Shows a dungeon's rewards and flies them into their counters. The wallet holds them already.
class UIDungeonCompleteAnnouncer final : public UIAnnouncer {
public:
    void Init(std::vector<Reward> rewards) { _rewards = std::move(rewards); }

    Routine ShowRoutine() override;

    static void Describe(Describer<UIDungeonCompleteAnnouncer>& type) {
        type.Fields<&UIDungeonCompleteAnnouncer::_canvasGroup, &UIDungeonCompleteAnnouncer::_rewardItemsContainer>();
    }

private:
    // Both parameters are held by value, as the routine is suspended several times while it uses
    // them.
    Routine FlyRoutine(Ref<UIRewardItem> item, Reward reward);
    void DestroyRewardItems();

    Ref<AlphaGroup> _canvasGroup;
    Ref<Object> _rewardItemsContainer;
    Own<UIResourcesSplitter> _splitter;
    std::vector<Reward> _rewards;
    std::vector<Ref<UIRewardItem>> _rewardItems;
};

} // namespace Vantor
