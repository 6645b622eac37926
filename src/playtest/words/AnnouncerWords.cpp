/*
 * Adds two script actions that put interface parts on the screen with fixed contents. One finds an
 * announcement by name in a table and runs it on the announcer panel. The other creates an object
 * near the player and hangs an overhead on it. In both, an unknown name throws, which ends the
 * script's run as failed.
 */
#include "playtest/words/Words.h"

#include "core/geometry/VectorExtensions.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/overheads/ActivityWidgets.h"
#include "hud/overheads/OverheadTextBubble.h"
#include "hud/overheads/RewardOverheads.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "platform/look/MaterialConfig.h"
#include "platform/ui/SpriteConfig.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/rendering/CameraSceneSetup.h"

#include <map>

namespace Vantor {

// Announcements and overheads with sample contents, for pictures.

static void ShowSampleAddons(UIAnnouncerPanel& panel) {
    // The three lists run in parallel: the same index gives one addon's sprite, color and name, so
    // a change to one list needs the same change in the others.
    panel.ShowAddonsGained(std::array{FindSprite("emblem_gear"), FindSprite("icon_bat"), FindSprite("offer_crate")},
        std::array{Color{0.3f, 0.7f, 0.4f}, Color{0.25f, 0.5f, 0.9f}, Color{0.6f, 0.35f, 0.9f}},
        std::array<std::string, 3>{"WORKSHOP", "BAT RACK", "STORAGE"});
}

static void AnnounceSample(const std::string& name) {
    using Panel = UIAnnouncerPanel;
    // The values are plain function pointers, so a lambda here can't capture anything; what it
    // needs comes in as the panel or is fetched inside. The table is built at the first call and
    // kept.
    static const std::map<std::string, void (*)(Panel&)> samples{
        {"text", [](Panel& panel) { panel.ShowText("THE GATE IS OPEN"); }},
        {"big_text", [](Panel& panel) { panel.ShowBigText("VICTORY"); }},
        {"job_failed", [](Panel& panel) { panel.ShowLocalQuestFailed(); }},
        {"mission",
            [](Panel& panel) {
                panel.ShowMissionCompleted(
                    std::array<AnnouncedReward, 2>{{{250, FindSprite("res_dollar")}, {10, FindSprite("res_screw")}}});
            }},
        {"kill_bandits", [](Panel& panel) { panel.ShowKillBandits(); }},
        {"welcome", [](Panel& panel) { panel.ShowCityWelcome("OLD TOWN"); }},
        {"build_business", [](Panel& panel) { panel.ShowBuildBusiness(); }},
        {"title", [](Panel& panel) { panel.StartRoutine(panel.ShowTitleRoutine("BECOME CITY BOSS", "GAIN RESPECT")); }},
        {"shop", [](Panel& panel) { panel.ShowShopUnlock("STREET WEAR"); }},
        {"business", [](Panel& panel) { panel.ShowBusinessUnlocked(); }},
        {"room", [](Panel& panel) { panel.ShowHomeRoomUnlockEnabled(); }},
        {"addons", ShowSampleAddons},
        {"jobs", [](Panel& panel) { panel.StartRoutine(panel.ShowLocalQuestsUnlockRoutine()); }},
        {"level_up", [](Panel& panel) { panel.StartRoutine(panel.ShowLevelUpRoutine(3, 4)); }},
        {"upgrade", [](Panel& panel) { panel.StartRoutine(panel.ShowAnnouncerByType(AnnouncerType::WeaponUpgrade)); }},
        {"clothes", [](Panel& panel) { panel.StartRoutine(panel.ShowAnnouncerByType(AnnouncerType::ShopUnlock)); }},
        {"salvage", [](Panel& panel) { panel.StartRoutine(panel.ShowAnnouncerByType(AnnouncerType::Salvage)); }},
        {"race",
            [](Panel&) {
                // The race has a widget of its own, so this entry leaves the panel alone and
                // starts the timer routine on that widget.
                auto& race = UISystem::Get<UIRaceWidget>();
                race.StartRoutine(race.TimerRoutine());
                race.SetPlace(2);
                race.ShowPlace();
            }},
    };
    auto sample = samples.find(name);
    if (sample == samples.end()) throw InvalidData("there is no announcement " + name);
    sample->second(UISystem::Get<Panel>());
}

// "overhead weapon -3 2": so many metres from the player, to the right of the picture and into it.
static void ShowSampleOverhead(const std::string& rest) {
    // For "weapon -3 2" the name is "weapon" and " -3 2" is left for the numbers. Without a blank,
    // find gives npos and the whole text is the name.
    std::string name = rest.substr(0, rest.find(' '));
    auto [right, ahead] = ReadNumbers<2>(rest.substr(name.size()));
    // The offset is given as seen in the picture. Turning it by the negative camera angle makes it
    // a direction in the world, so "right" stays right however the camera is turned.
    Vector3 way = ToXZ(Rotate({right, ahead}, -Services::Get<CameraSceneSetup>().RotationAngle()), 1.2f);
    // Each call creates its own object, so samples from several lines can stand side by side.
    Object& pivot = Object::Create("sample", Pose{ThePlayer().GetObject().Position() + way});
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    // The type can't be deduced, so callers name it through operator(). The target is set at
    // compile time only for types derived from UILayeredRewardOverhead, and before the overhead is
    // shown. The returned reference lets the caller fill in contents afterwards.
    auto show = [&]<class T>() -> T& {
        T& overhead = *overheads.Add<T>(pivot);
        if constexpr (std::derived_from<T, UILayeredRewardOverhead>) overhead.SetShowTarget(pivot);
        overheads.ShowWithAutoHide(overhead, 20);
        return overhead;
    };
    constexpr Color rare{0.25f, 0.53f, 0.88f};
    if (name == "gold_bat") {
        // Does not go through show, because here Init runs before the overhead is shown.
        auto& bat = *overheads.Add<UIGoldBatOverhead>(pivot);
        bat.Init(2);
        overheads.ShowWithAutoHide(bat, 20);
    } else if (name == "motorbike") {
        show.operator()<UIMotorbikeRewardedOverhead>();
    } else if (name == "resource") {
        show.operator()<UIResourceCollectableOverhead>().SetAmount(20);
    } else if (name == "weapon") {
        show.operator()<UIWeaponCollectableOverhead>().SetModel(
            {"PISTOL", "RARE", {1, 1, 1}, FindSprite("icon_pistol"), 1, {}, rare, rare, rare, rare, MaterialNamed("text_over_world")});
    } else if (name == "no_internet") {
        show.operator()<UINoInternetOverhead>();
    } else if (name == "skill_blocker") {
        auto& blocker = show.operator()<UIOverheadSkillBlocker>();
        blocker.SetShowTarget(pivot);
        blocker.SetModel(FindSprite("icon_lock"), "LOCKPICK", 7);
    } else if (name == "heist") {
        auto& heist = show.operator()<UIHeistProgressOverhead>();
        heist.Init(10);
        heist.SetAmount(4);
    } else if (name == "timer") {
        show.operator()<UITimerOverhead>().SetTimeAndProgress(125.9f, 0.5f);
    } else if (name == "speech") {
        // The bubble shows itself and does not pass through show, so the automatic hiding used
        // there does not apply to it.
        OverheadTextBubble(pivot).ShowText("HE IS INSIDE", false);
    } else {
        throw InvalidData("there is no overhead " + name);
    }
}

// Both are actions, not commands: the script goes on to its next line at once, while routines
// started here still run. A script that wants a later moment of an announcement needs a wait of
// its own.
void AddAnnouncerWords() {
    ScriptRunner::AddAction("announce", AnnounceSample);
    ScriptRunner::AddAction("overhead", ShowSampleOverhead);
}

} // namespace Vantor
