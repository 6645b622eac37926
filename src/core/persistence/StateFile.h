#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Files.h"
#include "platform/data/Saving.h"

#include <memory>

namespace Vantor {

// Loads and saves one record as a file in the persistent folder. A broken file is set aside, and the last good copy takes its place.
template <class T> class StateFile {
public:
    explicit StateFile(std::string_view name) : _file(Files::Persistent() / name) {}

    ~StateFile() { Files::FinishReplacing(); } // waits for background writes

    std::shared_ptr<T> Load() const {
        if (!std::filesystem::exists(_file)) return std::make_shared<T>(); // a new game
        if (std::shared_ptr<T> state = Read(_file)) return state;
        Files::SetAside(_file);
        std::shared_ptr<T> lastGood = Read(_file);
        LogError(Format("{0} can't be read and is kept beside it: {1}", _file.string(),
            lastGood ? "the last good one counts from now on" : "there is no good copy, so it begins anew"));
        return lastGood ? lastGood : std::make_shared<T>();
    }

    void Save(const T& state) const { Files::Replace(_file, WriteJson(state)); }

    void SaveSoon(const T& state) const { Files::ReplaceSoon(_file, WriteJson(state)); } // serializes now, writes in the background

    const std::filesystem::path& Path() const { return _file; }

    // Returns null if the file is broken, empty or unreadable.
    static std::shared_ptr<T> Read(const std::filesystem::path& file) {
        std::shared_ptr<T> state;
        Guarded("Reading a saved game", [&] { state = Files::Length(file) > 0 ? TryReadJson<T>(Files::Read(file)) : nullptr; });
        return state;
    }

private:
    std::filesystem::path _file;
};

} // namespace Vantor
