#include "playtest/words/Words.h"

#include "app/boot/SaveRepairService.h"
#include "core/persistence/StateServices.h"
#include "core/random/RandomExtensions.h"
#include "inventory/InventoryRepair.h"
#include "platform/base/Random.h"
#include "platform/data/Node.h"
#include "platform/data/Saving.h"
#include "platform/time/Clock.h"
#include "playtest/runner/ScriptRunner.h"

#include <algorithm>
#include <cstdio>
#include <fstream>

namespace Vantor {

namespace {

// One value of a saved file, in a form that can be edited.
struct SavedValue {
    std::string Path, Key;
    std::string Text; // as JSON; of a list or record: its opening bracket
    std::vector<SavedValue> Items;

    bool HasItems() const { return Text == "[" || Text == "{"; }
};

SavedValue ToSavedValue(const Node& node, const std::string& path) {
    SavedValue value{path, std::string(node.Key), std::string(node.Text), {}};
    if (node.Is == Node::Form::Text) value.Text = '"' + value.Text + '"';
    if (node.Is == Node::Form::List) value.Text = "[";
    if (node.Is == Node::Form::Record) value.Text = "{";
    for (const Node& item : node.Items)
        value.Items.push_back(
            ToSavedValue(item, Format("{0}.{1}", path, item.Key.empty() ? ToText(value.Items.size()) : std::string(item.Key))));
    return value;
}

std::string ToSavedJson(const SavedValue& value) {
    if (!value.HasItems()) return value.Text;
    std::string json = value.Text;
    for (const SavedValue& item : value.Items)
        json += (json.size() > 1 ? "," : "") + (value.Text == "{" ? '"' + item.Key + "\":" : "") + ToSavedJson(item);
    return json + (value.Text == "{" ? "}" : "]");
}

using SavedPlace = std::pair<SavedValue*, size_t>; // a list or record, and the index of one of its items

void ListSavedPlaces(SavedValue& value, std::vector<SavedPlace>& places) {
    for (size_t i = 0; i < value.Items.size(); ++i) {
        places.emplace_back(&value, i);
        ListSavedPlaces(value.Items[i], places);
    }
}

// Changes one value, and says how.
std::string CorruptOneValue(SavedValue& file, RandomSource& dice) {
    static constexpr const char* oddValues[] = {"null", "true", "false", "[]", "{}", "\"\"", "\"unknown\"", "\"NaN\"", "\"Infinity\"",
        "\"-Infinity\"", "0", "1", "2", "3", "7", "90", "99", "1000", "-1", "-1000", "0.5", "3e38", "-3e38", "1e300", "2147483647",
        "-2147483648", "9223372036854775807", "-9223372036854775808"};
    static constexpr const char* oddKeys[] = {"unknown", "0", "2", "90", "-1", "77777"};

    std::vector<SavedPlace> places;
    ListSavedPlaces(file, places);
    if (places.empty()) return "nothing is left of " + file.Path;
    std::erase_if(
        places, [](const SavedPlace& place) { return place.first->Items[place.second].Key == "Version"; }); // it would need an update
    auto [parent, index] = Next(dice, places);
    std::vector<SavedValue>& items = parent->Items;
    SavedValue& value = items[index];
    std::string path = value.Path;
    switch (dice.Below(30)) {
    case 0: items.erase(items.begin() + index); return path + " is dropped";
    case 1: items.push_back(SavedValue(value)); return path + " is doubled";
    case 2: value.Key = Next(dice, oddKeys); return path + " is renamed " + value.Key;
    }
    auto [otherParent, otherIndex] = Next(dice, places); // another value of the file gives ids that exist, in the wrong place
    const SavedValue& other = otherParent->Items[otherIndex];
    value.Text = dice.Below(5) == 0 && !other.HasItems() ? other.Text : Next(dice, oddValues);
    value.Items.clear();
    return path + " = " + value.Text;
}

// If `spoils` is set, the file also breaks off in the middle, and the last good one must take its place. Otherwise there is none.
template <class T> void CorruptSavedFile(const std::string& name, int count, bool spoils, RandomSource& dice) {
    std::filesystem::path path = Files::Persistent() / name;
    std::shared_ptr<T> state = StateFile<T>::Read(path);
    std::string json = WriteJson(state ? *state : T());
    SavedValue file = ToSavedValue(NodeTree(json, NodeTree::Roots::One).Things().front(), name);
    for (int i = 0; i < count && !file.Items.empty(); ++i) std::printf("  %s\n", CorruptOneValue(file, dice).c_str());
    std::string text = ToSavedJson(file);
    std::ofstream(path) << text.substr(0, spoils ? text.size() / 2 : text.size());
    if (!spoils) std::filesystem::remove(Files::LastGood(path));
}

// Saves and loads the running game in memory. The repairs must find nothing to change in it.
void CheckRepairChangesNothing() {
    std::string gameJson = WriteJson(SavedGame()), analyticsJson = WriteJson(Services::Get<AnalyticsStateService>().GetAnalyticsState());
    std::shared_ptr<GameState> game = TryReadJson<GameState>(gameJson);
    std::shared_ptr<AnalyticsState> analytics = TryReadJson<AnalyticsState>(analyticsJson);
    if (!game || !analytics) throw InvalidData("the game would write a save that it cannot read");
    SaveRepairService::Repair(*game, *analytics);
    RepairInventory(game->InventoryState);

    std::string saved = gameJson + analyticsJson, repaired = WriteJson(*game) + WriteJson(*analytics);
    if (saved == repaired) return;
    constexpr size_t context = 80; // characters on each side of the first difference
    size_t from = std::max<size_t>(std::ranges::mismatch(saved, repaired).in1 - saved.begin(), context) - context;
    throw InvalidData(Format(
        "loading would change a sound save from\n{0}\nto\n{1}", saved.substr(from, 2 * context), repaired.substr(from, 2 * context)));
}

} // namespace

void AddSaveWords() {
    ScriptRunner::AddPreparation("watchsaves", [](const std::string&, bool) {
        ScriptRunner::AddCheck([] {
            constexpr int period = 30; // frames
            if (Clock::Frame() % period == 0 && Services::HasAny(ServiceLifetime::Gameplay)) CheckRepairChangesNothing();
        });
    });

    // "corrupt 40", "corrupt 5 unreadable". The game's file gets that many changes, the two small files fewer.
    ScriptRunner::AddPreparation("corrupt", [round = 0u](const std::string& rest, bool isRestart) mutable {
        RandomSource dice(GameRandom().Seed * 1000 + round++);
        if (isRestart) return;
        int count = int(ReadNumbers<1>(rest)[0]);
        bool spoils = rest.ends_with("unreadable");
        CorruptSavedFile<GameState>("save.dat", count, spoils, dice);
        CorruptSavedFile<AnalyticsState>("analytics_save.dat", count / 8 + 1, spoils, dice);
        CorruptSavedFile<BootState>("boot_save.dat", 1, spoils, dice);
    });
}

} // namespace Vantor
