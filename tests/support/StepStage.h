/*
 * Boots the game on a stored save and runs single quest segments in it, outside any chapter the
 * save could start. SetUp puts the save in place before Boot, then creates the layer that Start
 * hands to each segment together with the shared view model. A test passes a segment's text to
 * Start and polls the returned step through Completes.
 */
#pragma once

#include "core/persistence/ResourceService.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "player/hub/PlayerService.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/steps/SegmentFactory.h"
#include "ui/developer/DebugStateService.h"

#include "support/Stage.h"

namespace Vantor {

// Single steps in the real city, beside a story that has nothing left to do.
class StepStage : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        std::filesystem::copy_file("content/saves/free.json", Saves / "save.dat", std::filesystem::copy_options::overwrite_existing);
        Boot();
        Run(2);
        Layer = Services::Get<NavigationLayerSwitcher>().CreateLayer("test", QuestKind::Line, false);
        Services::Get<DebugStateService>().IsPlayerBlockingDamage = true;
        // The handle is a member because it can give the weapon back; it has to be held as long as
        // the test runs.
        _gunAway = Services::Get<PlayerService>().DisableWeapon();
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    ISegment& Start(const std::string& text, QuestKind kind = QuestKind::Line) {
        // The number of steps so far makes the id, test_0 and then test_1, so a second Start in
        // one test does not read over the first chapter.
        std::string id = Format("test_{0}", _steps.size());
        EXPECT_THAT(
            Content::Read(id + ".txt", "Chapter {Id: " + id + ", Quests: [{Segments: [" + text + "]}]}").Texts(), testing::IsEmpty());
        const auto& config = Content::Get<ChapterConfig>(id).Quests[0].Segments[0];
        // The list keeps the segment and the reference goes to what its entry points to, so later
        // calls to Start do not invalidate it.
        ISegment& step = *_steps.emplace_back(SegmentFactory::Create(config, {.Kind = kind, .Layer = Layer, .Model = &Model}));
        step.Init();
        step.Start();
        return step;
    }

    static bool Completes(const ISegment& step, float seconds) {
        return RunUntil([&] { return step.GetStatus() == QuestStatus::Completed; }, seconds);
    }

    static ResourceService& Wallet() { return Services::Get<ResourceService>(); }

    NavigationLayer Layer;
    QuestViewModel Model;

private:
    Segments _steps;
    Undo _gunAway;
};

} // namespace Vantor
