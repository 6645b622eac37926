/*
 * Checks that saved games survive: the written text stays the same, damaged files cost as little
 * as possible, and a kill in the middle of saving leaves a usable file. Each fixture test works in
 * its own fresh temporary folder, writes files there by hand or through the service, and then
 * starts a new service as the next run of the game would. The last good copy and the broken files
 * kept aside are looked up there by name.
 */
#include "core/persistence/StateServices.h"
#include "platform/base/Random.h"
#include "platform/data/Files.h"

#include <gtest/gtest.h>

#include <atomic>
#include <csignal>
#include <fstream>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Vantor;

namespace {

class SavedGameTest : public testing::Test {
protected:
    void SetUp() override {
        // Clears first as well, since a run that was cut short leaves its files behind.
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        // The shipped folder is only named here, not created, so a test without one sees no
        // shipped game.
        Files::SetFolders(_folder, _folder / "shipped");
        DescribeStateServices();
    }

    void TearDown() override { std::filesystem::remove_all(_folder); }

    // Binary mode keeps the bytes as given. The stream is a temporary, so the file is closed
    // before the function returns and can be read at once.
    static void Write(const std::filesystem::path& file, std::string_view text) { std::ofstream(file, std::ios::binary) << text; }

    std::filesystem::path _folder = std::filesystem::temp_directory_path() / "vantor_saved_game_test";
};

TEST_F(SavedGameTest, ANewGameIsWrittenAsItAlwaysWas) {
    std::string stored = Files::Read("tests/core/new_game.json");
    EXPECT_EQ(WriteJson(GameState()), stored);
    EXPECT_EQ(WriteJson(*TryReadJson<GameState>(stored)), stored);
}

// Covers the kinds of value that a new game does not contain.
TEST_F(SavedGameTest, AFullGameSurvivesTheRoundTripByteForByte) {
    std::string stored = Files::Read("tests/core/full_game.json");
    std::shared_ptr<GameState> state = TryReadJson<GameState>(stored);
    ASSERT_TRUE(state);
    EXPECT_EQ(WriteJson(*state), stored);
    EXPECT_EQ(state->InventoryState.EquippedClothes.Get(BodyPartType::Body).VisualId, "shirt");
    EXPECT_EQ(state->ResourcesState.GetResource(ResourceType::Screw), 3);
}

TEST_F(SavedGameTest, ABrokenFileCostsAtMostTheLastSave) {
    GameStateService service;
    service.OnAwake();
    service.GetGameState().PlayerState.MaxRespect = 1;
    service.Save();
    service.GetGameState().PlayerState.MaxRespect = 2;
    service.Save();

    std::string whole = Files::Read(_folder / "save.dat");
    for (std::string_view broken : {"", "{", "null", "[1]", "\x80\xff", R"({"Version": null})"}) {
        Write(_folder / "save.dat", broken);
        GameStateService next;
        next.OnAwake();
        // The broken file held 2, the copy before it 1, so one save is lost and no more.
        EXPECT_EQ(next.GetGameState().PlayerState.MaxRespect, 1) << broken;
        // Saving twice puts a good state with 1 into both the file and its last copy, ready for
        // the next broken text.
        next.GetGameState().PlayerState.MaxRespect = 1;
        next.Save();
        next.Save();
    }
}

TEST_F(SavedGameTest, TheLastGoodCopyCountsAndElseWhatCanBeRead) {
    constexpr const char *good = R"({"PlayerState": {"MaxRespect": 5}})",
                         *damaged = R"({"PlayerState": {"MaxRespect": "?", "ToolLevel": 2}})";
    auto load = [] {
        GameStateService service;
        service.OnAwake();
        return service.GetGameState().PlayerState;
    };
    // Only the copy exists at first, and it is not used: without a main file the player starts
    // anew.
    Write(_folder / "save.dat.last", good);
    EXPECT_EQ(load().MaxRespect, 0) << "a missing file is a new game";
    Write(_folder / "save.dat", damaged);
    EXPECT_EQ(load().MaxRespect, 5);
    EXPECT_EQ(Files::Read(_folder / "save.dat.broken"), damaged);

    // With no copy to fall back on, the fields that can be read are kept. The name with .broken is
    // already taken, so this file is set aside under the next one.
    std::filesystem::remove(_folder / "save.dat.last");
    Write(_folder / "save.dat", damaged);
    EXPECT_EQ(load().ToolLevel, 2);
    EXPECT_EQ(Files::Read(_folder / "save.dat.broken2"), damaged);
}

TEST_F(SavedGameTest, ANewerGameIsNeitherOpenedNorTouched) {
    constexpr const char* newer = R"({"Version": 99, "ResourcesState": {"Resources": {"Diamond": 7}}})";
    Write(_folder / "save.dat", newer);
    // A readable copy is there, but it must not stand in for the newer game, as that would hide
    // the player's real progress.
    Write(_folder / "save.dat.last", "{}");
    EXPECT_THROW(GameStateService().OnAwake(), NeedsUpdate);
    EXPECT_EQ(Files::Read(_folder / "save.dat"), newer);
    EXPECT_FALSE(std::filesystem::exists(_folder / "save.dat.broken"));
}

TEST_F(SavedGameTest, AShippedGameWinsButOnlyAWholeOne) {
    std::filesystem::create_directories(_folder / "shipped");
    Write(_folder / "save.dat", R"({"PlayerState": {"MaxRespect": 5}})");
    // A shipped game that cannot be read must not cost the player's own save, so the 5 is
    // expected.
    Write(_folder / "shipped/save.json", "{broken");
    GameStateService service;
    service.OnAwake();
    EXPECT_EQ(service.GetGameState().PlayerState.MaxRespect, 5);

    Write(_folder / "shipped/save.json", R"({"PlayerState": {"MaxRespect": 7}})");
    service.OnAwake();
    EXPECT_EQ(service.GetGameState().PlayerState.MaxRespect, 7);
}

// Simulates repeated power loss: the next start must find the last saved state, or the one being saved.
TEST_F(SavedGameTest, KilledWhileSavingItLosesNothing) {
    RandomSource random(1);
    int begun = 0;
    // Shared memory outlives the killed child and starts as zero. The child stores a number only
    // after Save has returned, so the parent knows which state must be on disk at least.
    auto* saved = static_cast<std::atomic<int>*>(mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    for (int round = 0; round < 200; ++round) {
        pid_t child = fork();
        if (child == 0) {
            GameState state;
            StateFile<GameState> file("save.dat");
            for (int i = saved->load() + 1;; ++i) {
                state.PlayerState.MaxRespect = i;
                file.Save(state);
                saved->store(i);
            }
        }
        while (saved->load() == begun) usleep(50); // it has saved at least once
        usleep(random.Below(3000));
        kill(child, SIGKILL);
        // The child has to be gone before the counter and the file are read, or both could still
        // change.
        waitpid(child, nullptr, 0);
        begun = saved->load();
        std::shared_ptr<GameState> found = StateFile<GameState>::Read(_folder / "save.dat");
        ASSERT_TRUE(found) << "round " << round;
        // If the counter says 7, the child may have been killed before or after save 8 took
        // effect, so 7 and 8 are both right. The main file is read directly, without help from a
        // copy.
        ASSERT_GE(found->PlayerState.MaxRespect, begun);
        ASSERT_LE(found->PlayerState.MaxRespect, begun + 1);
    }
    munmap(saved, 4096);
}

TEST(RecordsTest, WeaponsAreTheSameWhateverTheirTier) {
    WeaponSpecification a{.WeaponID = "pistol", .Tier = 1}, b{.WeaponID = "pistol", .Tier = 2};
    EXPECT_TRUE(a.IsSameAs(b));
    b.AddonsIds = SavedList<AddonId>();
    EXPECT_FALSE(a.IsSameAs(b)); // an absent list differs from an empty one
    // A new state already carries an identifier in the usual text form: 32 hex digits and four
    // hyphens.
    EXPECT_EQ(AnalyticsState().Guid.size(), 36u);
}

TEST(SavedListsTest, ANullRecordIsDroppedUnlessItsPositionCounts) {
    // Weapons are a plain list, so the null is dropped and one remains. Quest slots are found by
    // position: dropping the null would move "b" to the first slot.
    auto state = TryReadJson<GameState>(R"({"InventoryState": {"EquippedWeapons": [null, {"StateId": "a"}]},
        "DailyQuestsState": {"Slots": [null, {"Id": "b"}]}})");
    EXPECT_EQ(state->InventoryState.EquippedWeapons.size(), 1);
    EXPECT_EQ(state->DailyQuestsState.Slots.size(), 2);
}

} // namespace
