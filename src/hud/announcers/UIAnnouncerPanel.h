/*
 * Offers the game's announcements as short calls. Some pick both the template and the words
 * themselves, while others take their text, sprites or rewards from the caller. The void Show
 * methods start an announcement and return at once, and the routines further down can be waited
 * for. Templates and a few of the words come in through Describe, while the pools, the record of
 * templates and the set of held titles are the panel's own running state.
 */
#pragma once

#include "core/utility/Reward.h"
#include "core/utility/StringConstants.h"
#include "hud/announcers/AnnouncerType.h"
#include "hud/announcers/DungeonViews.h"
#include "hud/announcers/UIAnnouncers.h"
#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "ui/root/UIElement.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

// Shows the big announcements in the middle of the screen. Each begins at once, on an instance from its template's pool. The panel
// plays them itself, so one always ends properly, also when the routine that waits for it is stopped.
class UIAnnouncerPanel final : public UIElement {
public:
    // A row of the table that ShowAnnouncerByType searches. A row that matches is used without a
    // null check, so it needs its Announcer.
    struct AnnouncerWithType {
        AnnouncerType Type = AnnouncerType::WeaponUpgrade;
        const UIAnnouncer* Announcer = nullptr;
    };

    void Show(const UIAnnouncer& prefab);

    void ShowText(std::string_view text) { ShowText(*_textPrefab, text); }

    void ShowText(const UITextAnnouncer& prefab, std::string_view text);

    void ShowBigText(std::string_view text) { ShowText(*_bigTextPrefab, text); }

    // These words and those of ShowCannotSave come from the panel's data, unlike the ones taken
    // from StringConstants, so their wording is changed there.
    void ShowVictory() { ShowBigText(_victoryWords); }

    void ShowCannotSave() { ShowText(_cannotSaveWords); }

    void ShowLocalQuestFailed() { ShowText(*_localQuestFailedAnnouncer, StringConstants::JobEventFailed); }

    void ShowRewardsClaim(std::string_view headerText, std::span<const AnnouncedReward> rewards);

    void ShowMissionCompleted(std::span<const AnnouncedReward> rewards) { ShowRewardsClaim("MISSION COMPLETED", rewards); }

    // The handle ends with the title, and ShowTitleRoutine waits on it. The shortcuts below drop
    // it, which does not stop the title, because the routine belongs to the panel.
    RoutineHandle ShowTitle(const UITitleAnnouncer& prefab, std::string_view title, std::string_view subtitle);

    void ShowKillBandits() { ShowTitle(*_killBanditsAnnouncerPrefab, StringConstants::RedGang, StringConstants::KickOut); }

    // The city's name is the title and the greeting is the subtitle. ShowUnlockHome and
    // FadeInBecomeCityBoss use the same template, so a change to it shows in those as well.
    void ShowCityWelcome(std::string_view cityName) { ShowTitle(*_cityWelcomeAnnouncerPrefab, cityName, StringConstants::WelcomeTo); }

    void ShowBuildBusiness() { ShowTitle(*_buildBusinessAnnouncerPrefab, StringConstants::YourBusiness, StringConstants::BuildUp); }

    void ShowUnlockHome() { ShowTitle(*_cityWelcomeAnnouncerPrefab, StringConstants::YourHome, StringConstants::New); }

    void ShowShopUnlock(std::string_view shopTitle);

    void ShowBusinessUnlocked() { Show(*_businessUnlockedAnnouncer); }

    void ShowHomeRoomUnlockEnabled() { Show(*_homeRoomUnlockEnabledAnnouncer); }

    // The spans run side by side, with one entry per gained addon. If their lengths differ, the
    // announcer keeps its earlier tiles and still plays.
    void ShowAddonsGained(std::span<const std::shared_ptr<const Sprite>> gainedSprites, std::span<const Color> gainedBackgroundColors,
        std::span<const std::string> gainedTitles);

    // These end with their announcement.
    Routine ShowTitleRoutine(std::string_view title, std::string_view subtitle);
    // The strings are taken by value because the coroutine outlives the call. The template must
    // not be null.
    Routine ShowTitleRoutine(const UITitleAnnouncer* prefab, std::string title, std::string subtitle);
    // Call it just where the panel has a dungeon template, which is optional in the data and is
    // used here without a check.
    Routine ShowDungeonCompleteRoutine(std::vector<Reward> rewards);
    Routine ShowLocalQuestsUnlockRoutine();
    Routine ShowLevelUpRoutine(int oldLevel, int newLevel); // both counted from 0; hides the HUD meanwhile
    Routine ShowAnnouncerByType(AnnouncerType type); // hides the HUD meanwhile; a type without a template ends at once

    UITitleAnnouncer& FadeInBecomeCityBoss(); // stays until HideImmediately; not used in this city
    // Not used in this city.
    void HideImmediately(UITitleAnnouncer& announcer); // throws InvalidOperation unless FadeInBecomeCityBoss showed it

    static void Describe(Describer<UIAnnouncerPanel>& type) {
        using Panel = UIAnnouncerPanel;
        // The methods above use these templates without a null check, so a new one belongs in this
        // list unless its caller copes with its absence.
        type.Fields<&Panel::_textPrefab, &Panel::_bigTextPrefab, &Panel::_localQuestFailedAnnouncer, &Panel::_titleAnnouncerPrefab,
            &Panel::_killBanditsAnnouncerPrefab, &Panel::_cityWelcomeAnnouncerPrefab, &Panel::_buildBusinessAnnouncerPrefab,
            &Panel::_rewardsClaimAnnouncer, &Panel::_shopUnlockAnnouncer, &Panel::_levelUpAnnouncer, &Panel::_localQuestsUnlockedAnnouncer,
            &Panel::_homeRoomUnlockEnabledAnnouncer, &Panel::_businessUnlockedAnnouncer, &Panel::_homeGainedAddonsAnnouncer,
            &Panel::_announcerWithTypes, &Panel::_victoryWords, &Panel::_cannotSaveWords>();
        type.Optional<&Panel::_dungeonCompleteAnnouncer>();
    }

private:
    // The body is in the .cpp, which is enough as long as the inline methods here reach it through
    // Show, ShowText and the like. An inline method that called it directly would need the body in
    // this header.
    template <class T> T& PopAnnouncer(const T& prefab);
    void PushAnnouncer(UIAnnouncer& announcer);

    // Starts the routine on the panel and not on the announcer. The handle matters to those who
    // wait, and the others may ignore it.
    RoutineHandle Play(UIAnnouncer& announcer) { return StartRoutine(ShowRoutine(announcer)); }

    Routine ShowRoutine(Ref<UIAnnouncer> announcer);
    // Used for the level-up and for announcements chosen by type. It waits while the time is
    // stopped, so these may begin later than they were asked for.
    Routine ShowWithoutHudRoutine(Ref<UIAnnouncer> announcer);

    const UITextAnnouncer *_textPrefab = nullptr, *_bigTextPrefab = nullptr, *_localQuestFailedAnnouncer = nullptr;
    const UITitleAnnouncer *_titleAnnouncerPrefab = nullptr, *_killBanditsAnnouncerPrefab = nullptr;
    const UITitleAnnouncer *_cityWelcomeAnnouncerPrefab = nullptr, *_buildBusinessAnnouncerPrefab = nullptr;
    const UIRewardsClaimAnnouncer* _rewardsClaimAnnouncer = nullptr;
    const UIShopUnlockAnnouncer* _shopUnlockAnnouncer = nullptr;
    const UILevelUpAnnouncer* _levelUpAnnouncer = nullptr;
    const UIAnimatorAnnouncer *_localQuestsUnlockedAnnouncer = nullptr, *_homeRoomUnlockEnabledAnnouncer = nullptr;
    const UIAnimatorAnnouncer* _businessUnlockedAnnouncer = nullptr;
    const UIHomeGainedAddonsAnnouncer* _homeGainedAddonsAnnouncer = nullptr;
    const UIDungeonCompleteAnnouncer* _dungeonCompleteAnnouncer = nullptr;
    std::vector<AnnouncerWithType> _announcerWithTypes;
    std::string _victoryWords, _cannotSaveWords;

    OrderedMap<const UIAnnouncer*, std::vector<Ref<UIAnnouncer>>> _announcerPools; // the idle instances of each template
    // Gets one entry when an instance is cloned and keeps it while the instance is idle or
    // playing, so PushAnnouncer can look it up after each showing.
    OrderedMap<Ref<UIAnnouncer>, const UIAnnouncer*> _prefabsByInstance;
    // Titles that were faded in and not given back yet. A title in this set is not in a pool at
    // the same time.
    OrderedSet<Ref<UITitleAnnouncer>> _fadedInTitleAnnouncers;
};

} // namespace Vantor
