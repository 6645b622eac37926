#pragma once

#include "core/Core.h"
#include "platform/data/Saving.h"

#include <memory>

namespace Vantor {

// One saved record and its file in the persistent folder. What was saved once is never lost: a broken file is set aside and the last good
// one read in its place.
template <class T> class StateFile {
public:
    explicit StateFile(std::string_view name) : _file(Files::Persistent() / name) {}

    std::shared_ptr<T> Load() {
        if (Files::Length(_file) == 0 && Files::Length(LastGood()) == 0) return std::make_shared<T>(); // a new game
        if (std::shared_ptr<T> state = Read(_file)) return state;
        _isBroken = Files::Length(_file) > 0;
        std::shared_ptr<T> lastGood = Read(LastGood());
        return lastGood ? lastGood : std::make_shared<T>();
    }

    void Save(const T& state) {
        if (std::exchange(_isBroken, false)) Files::SetAside(_file);
        Files::Replace(_file, WriteJson(state));
    }

    static std::shared_ptr<T> Read(const std::filesystem::path& file) {
        return Files::Length(file) > 0 ? TryReadJson<T>(Files::Read(file)) : nullptr;
    }

private:
    std::filesystem::path LastGood() const { return Files::LastGood(_file); }

    std::filesystem::path _file;
    bool _isBroken = false;
};

} // namespace Vantor
