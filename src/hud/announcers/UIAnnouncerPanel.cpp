/*
 * Plays announcements on pooled instances. A typical call takes an instance with PopAnnouncer,
 * fills in its words or rewards, and starts a routine on the panel that plays it and hands it back
 * through PushAnnouncer. _prefabsByInstance remembers the template that an instance was cloned
 * from, which is how it finds its way back to the right pool. The title from FadeInBecomeCityBoss
 * is different: it stays out until HideImmediately returns it.
 */
#include "hud/announcers/UIAnnouncerPanel.h"

#include "core/utility/StringConstants.h"
#include "hud/announcers/DungeonViews.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/time/Clock.h"

namespace Vantor {

// Pools are keyed by the template's address. An empty pool means that the template's instances are
// all playing or that none exists, so two calls in a row get two instances. The cast down to T
// holds because a pool receives nothing but clones of its own template.
template <class T> T& UIAnnouncerPanel::PopAnnouncer(const T& prefab) {
    std::vector<Ref<UIAnnouncer>>& pool = _announcerPools[&prefab];
    if (pool.empty()) {
        T& made = Clone(prefab, &GetObject());
        _prefabsByInstance.Add(made, &prefab);
        return made;
    }
    T& idle = static_cast<T&>(*pool.back());
    pool.pop_back();
    idle.SetActive(true);
    return idle;
}

// The announcer must have come from PopAnnouncer, or it has no template on record.
void UIAnnouncerPanel::PushAnnouncer(UIAnnouncer& announcer) {
    announcer.SetActive(false);
    _announcerPools[_prefabsByInstance.Get(announcer)].emplace_back(announcer);
}

Routine UIAnnouncerPanel::ShowRoutine(Ref<UIAnnouncer> announcer) {
    co_await announcer->ShowRoutine();
    // The return comes after the whole showing, so no other announcement can take the instance
    // while it plays.
    PushAnnouncer(*announcer);
}

// The announcement waits for a window that has stopped the time: it would stand still above the window and take its taps, and the window
// could never be closed.
Routine UIAnnouncerPanel::ShowWithoutHudRoutine(Ref<UIAnnouncer> announcer) {
    if (Clock::Scale() == 0) {
        announcer->SetActive(false);
        while (Clock::Scale() == 0) co_await NextFrame();
        announcer->SetActive(true);
    }
    Uses<HudVisibilitySwitcher> hud;
    // The HUD is hidden once the time runs again, not during the wait. The two calls must stay
    // paired around the announcement, or the HUD would remain hidden.
    hud->StartTemporaryInvisibility(true);
    co_await ShowRoutine(announcer);
    hud->StopTemporaryInvisibility(true);
}

void UIAnnouncerPanel::Show(const UIAnnouncer& prefab) { Play(PopAnnouncer(prefab)); }

void UIAnnouncerPanel::ShowText(const UITextAnnouncer& prefab, std::string_view text) {
    UITextAnnouncer& announcer = PopAnnouncer(prefab);
    announcer.SetText(text);
    Play(announcer);
}

void UIAnnouncerPanel::ShowRewardsClaim(std::string_view headerText, std::span<const AnnouncedReward> rewards) {
    UIRewardsClaimAnnouncer& announcer = PopAnnouncer(*_rewardsClaimAnnouncer);
    announcer.SetState(headerText, rewards);
    Play(announcer);
}

RoutineHandle UIAnnouncerPanel::ShowTitle(const UITitleAnnouncer& prefab, std::string_view title, std::string_view subtitle) {
    UITitleAnnouncer& announcer = PopAnnouncer(prefab);
    announcer.Init(title, subtitle);
    return Play(announcer);
}

void UIAnnouncerPanel::ShowShopUnlock(std::string_view shopTitle) {
    UIShopUnlockAnnouncer& announcer = PopAnnouncer(*_shopUnlockAnnouncer);
    announcer.Init(shopTitle);
    Play(announcer);
}

void UIAnnouncerPanel::ShowAddonsGained(std::span<const std::shared_ptr<const Sprite>> gainedSprites,
    std::span<const Color> gainedBackgroundColors, std::span<const std::string> gainedTitles) {
    UIHomeGainedAddonsAnnouncer& announcer = PopAnnouncer(*_homeGainedAddonsAnnouncer);
    announcer.Setup(gainedSprites, gainedBackgroundColors, gainedTitles);
    Play(announcer);
}

Routine UIAnnouncerPanel::ShowTitleRoutine(std::string_view title, std::string_view subtitle) {
    // The words are copied into strings because the other overload is a coroutine, which may read
    // them after the caller's text is gone.
    return ShowTitleRoutine(_titleAnnouncerPrefab, std::string(title), std::string(subtitle));
}

Routine UIAnnouncerPanel::ShowTitleRoutine(const UITitleAnnouncer* prefab, std::string title, std::string subtitle) {
    co_await ShowTitle(*prefab, title, subtitle);
}

Routine UIAnnouncerPanel::ShowDungeonCompleteRoutine(std::vector<Reward> rewards) {
    UIDungeonCompleteAnnouncer& announcer = PopAnnouncer(*_dungeonCompleteAnnouncer);
    announcer.Init(std::move(rewards));
    co_await Play(announcer);
}

Routine UIAnnouncerPanel::ShowLocalQuestsUnlockRoutine() { co_await Play(PopAnnouncer(*_localQuestsUnlockedAnnouncer)); }

Routine UIAnnouncerPanel::ShowLevelUpRoutine(int oldLevel, int newLevel) {
    UILevelUpAnnouncer& announcer = PopAnnouncer(*_levelUpAnnouncer);
    announcer.SetLevels(oldLevel, newLevel);
    // The routine is started on the panel and then waited for. If the caller is stopped meanwhile,
    // the panel still reaches the call that brings the HUD back.
    co_await StartRoutine(ShowWithoutHudRoutine(announcer));
}

Routine UIAnnouncerPanel::ShowAnnouncerByType(AnnouncerType type) {
    const AnnouncerWithType* entry = FindBy(_announcerWithTypes, type, &AnnouncerWithType::Type);
    if (entry) co_await StartRoutine(ShowWithoutHudRoutine(PopAnnouncer(*entry->Announcer)));
}

UITitleAnnouncer& UIAnnouncerPanel::FadeInBecomeCityBoss() {
    UITitleAnnouncer& announcer = PopAnnouncer(*_cityWelcomeAnnouncerPrefab);
    announcer.Init(StringConstants::BecomeCityBoss, StringConstants::GainRespect);
    // This plays the fade-in without a fade-out or a return to the pool, which is why the title
    // stays on the screen.
    announcer.StartRoutine(announcer.FadeInRoutine());
    _fadedInTitleAnnouncers.Add(announcer);
    return announcer;
}

void UIAnnouncerPanel::HideImmediately(UITitleAnnouncer& announcer) {
    // Remove fails for a title that was returned before. Without this check the pool could hold
    // one instance twice, and two announcements would then share it.
    if (!_fadedInTitleAnnouncers.Remove(announcer)) throw InvalidOperation("This title is not held on the screen");
    PushAnnouncer(announcer);
}

} // namespace Vantor
