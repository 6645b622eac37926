/*
 * Turns the command line into an Options value, or throws WrongOptions with a sentence for the
 * user. One table serves both directions: Parse looks up each argument in it and calls the row's
 * setter, and Help prints the same rows. After the arguments, Parse fills in the save folder and
 * checks that the named files and folders exist. The order of arguments matters for --caller,
 * which has to come before the options whose paths build on it.
 */
#include "app/Options.h"

#include "core/utility/StringExt.h"
#include "platform/data/Files.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
#include <string_view>
#include <vector>

namespace Vantor {

namespace {

// One row of the table. An empty Help keeps the option out of the help text, though Parse accepts
// it all the same.
struct Option {
    std::string_view Name, Value, Help; // an empty Value makes it a switch
    std::function<void(Options&, std::string_view value)> Set;
};

template <class T> T ToNumber(std::string_view option, std::string_view text) {
    std::optional<T> number = TryConvert<T>(text);
    // NaN gets past the comparison, as NaN < 0 is false, so isfinite has to catch it along with
    // infinity.
    if (!number || *number < 0 || !std::isfinite(static_cast<double>(*number))) {
        throw WrongOptions(std::string(option) + " takes a number of 0 or more, not \"" + std::string(text) + "\"");
    }
    return *number;
}

ScreenSize ToSize(std::string_view text) {
    size_t cross = text.find('x');
    if (cross == text.npos) throw WrongOptions("--size takes a size like 960x540, not \"" + std::string(text) + "\"");
    // 960x540 has its cross at index 3, so the sides are read from "960" and "540". A bad side is
    // reported under the name --size.
    ScreenSize size{ToNumber<int>("--size", text.substr(0, cross)), ToNumber<int>("--size", text.substr(cross + 1))};
    if (std::min(size.Width, size.Height) < 16 || std::max(size.Width, size.Height) > 8192) {
        throw WrongOptions("--size takes sides of 16 to 8192 pixels");
    }
    return size;
}

// An absolute path replaces CallerFolder, by the rule of the path operator, and a relative one is
// appended to it. An empty path stays empty, because an empty path in Options means that nothing
// was chosen.
std::filesystem::path AsTyped(const Options& options, std::string_view path) {
    return path.empty() ? std::filesystem::path() : options.CallerFolder / path;
}

// Built at the first call and kept until the program ends, so Parse may hold a pointer into it.
// Setters run in the order of the arguments, so a repeated option overwrites its earlier value. A
// value of 0 for --fps is raised to 1, because the frame time is 1 divided by it.
const std::vector<Option>& All() {
    static const std::vector<Option> options = {
        {"--headless", "", "runs without a window, as fast as it can", [](Options& o, auto) { o.IsHeadless = true; }},
        {"--script", "FILE", "plays a scripted run and ends with it", [](Options& o, auto value) { o.Script = AsTyped(o, value); }},
        {"--save", "DIR", "the folder of the saved games (default: ~/.local/share/vantor)",
            [](Options& o, auto value) { o.SaveFolder = AsTyped(o, value); }},
        {"--cloud", "DIR", "a folder that stands in for accounts and cloud saves",
            [](Options& o, auto value) { o.CloudFolder = AsTyped(o, value); }},
        {"--content", "DIR", "the folder of the city's files (default: content)",
            [](Options& o, auto value) { o.ContentFolder = AsTyped(o, value); }},
        {"--check", "", "reads all content, reports its mistakes, and ends", [](Options& o, auto) { o.OnlyChecks = o.IsHeadless = true; }},
        {"--seed", "N", "the same seed gives the same random numbers",
            [](Options& o, auto value) { o.Seed = ToNumber<uint32_t>("--seed", value); }},
        {"--fps", "N", "frames a second without a window: 30 is a weak phone (default: 60)",
            [](Options& o, auto value) { o.FramesPerSecond = std::max(1, ToNumber<int>("--fps", value)); }},
        {"--seconds", "N", "ends after so many seconds of the game",
            [](Options& o, auto value) { o.Seconds = ToNumber<double>("--seconds", value); }},
        {"--size", "WxH", "the size of the window, or of pictures without one", [](Options& o, auto value) { o.Size = ToSize(value); }},
        {"--picture", "FILE", "writes the last frame as PNG", [](Options& o, auto value) { o.Picture = AsTyped(o, value); }},
        {"--level", "NAME", "begins in that level, such as City_01", [](Options& o, auto value) { o.Level = value; }},
        {"--show", "NAME", "opens a scene from content/scenes/show in place of the game", [](Options& o, auto value) { o.Show = value; }},
        {"--developer", "", "turns on the developer menu, the game's log and the keys for testing",
            [](Options& o, auto) { o.IsDeveloper = true; }},
        {"--caller", "DIR", "", [](Options& o, auto value) { o.CallerFolder = value; }},
        {"--script-line", "N", "", [](Options& o, auto value) { o.ScriptLine = ToNumber<int>("--script-line", value); }},
        {"--help", "", "this text", [](Options& o, auto) { o.WantsHelp = true; }},
    };
    return options;
}

std::string ShowScenes(const std::filesystem::path& content) {
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(content / "scenes/show")) names.insert(file.path().stem());
    return Join(names, ", ");
}

} // namespace

Options Options::Parse(int count, const char* const* arguments) {
    Options options;
    options.ContentFolder = Platform::Files::Shipped();
    for (int i = 1; i < count; ++i) {
        std::string_view name = arguments[i];
        const Option* found = nullptr;
        for (const Option& option : All()) {
            if (option.Name == name) found = &option;
        }
        if (!found) throw WrongOptions("There is no option " + std::string(name) + "; --help lists them");
        // A switch gets an empty value. Other options take the next argument whatever it looks
        // like, so --script --headless names a script called --headless.
        if (found->Value.empty())
            found->Set(options, {});
        else if (++i < count)
            found->Set(options, arguments[i]);
        else
            throw WrongOptions(std::string(name) + " needs a value: " + std::string(name) + " " + std::string(found->Value));
    }
    // Done after the loop, so --script and --save may come in either order. A folder given with
    // --save is used as it is, also for a script.
    if (options.SaveFolder.empty()) {
        options.SaveFolder = Platform::Files::Persistent();
        if (!options.Script.empty()) options.SaveFolder /= "script"; // scripts start new games, which must not replace the player's
    }
    if (!options.Script.empty() && !std::filesystem::is_regular_file(options.Script)) {
        throw WrongOptions("There is no script " + options.Script.string());
    }
    // Help has to work even where there is no content folder.
    if (!options.WantsHelp && !std::filesystem::is_directory(options.ContentFolder)) {
        throw WrongOptions("There is no content folder " + options.ContentFolder.string());
    }
    if (!options.Show.empty() && !std::filesystem::is_regular_file(options.ContentFolder / "scenes/show" / (options.Show + ".txt"))) {
        throw WrongOptions("There is no show scene " + options.Show + "; there are " + ShowScenes(options.ContentFolder));
    }
    return options;
}

std::string Options::Help() {
    std::string text = "vantor [options]\n";
    for (const Option& option : All()) {
        if (option.Help.empty()) continue;
        std::string call = "  " + std::string(option.Name) + (option.Value.empty() ? "" : " ") + std::string(option.Value);
        // Pads to the column where the descriptions begin: "  --picture FILE" has 16 characters
        // and gets 4 spaces. A call longer than 20 would be cut off.
        call.resize(20, ' ');
        text += call + std::string(option.Help) + "\n";
    }
    return text;
}

} // namespace Vantor
