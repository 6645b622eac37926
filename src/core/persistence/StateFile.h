#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Files.h"
#include "platform/data/Saving.h"

#include <memory>

namespace Vantor {

// Whether a newer build has written the record. It is then neither changed nor replaced.
template <class T> bool IsOfNewerVersion(const T& record) {
    if constexpr (requires { record.Version; })
        return record.Version > T().Version;
    else
        return false;
}

// Loads and saves one record as a file in the persistent folder. A damaged file is kept beside it. The last good copy takes its place, or
// where there is none, what can still be read of it.
template <class T> class StateFile {
public:
    explicit StateFile(std::string_view name) : _file(Files::Persistent() / name) {}

    ~StateFile() { Files::FinishReplacing(); } // waits for background writes

    std::shared_ptr<T> Load() {
        if (!std::filesystem::exists(_file)) return std::make_shared<T>(); // a new game: a crash never leaves the file missing
        Copy newest = ReadCopy(_file);
        if (newest.IsWhole() || (newest.State && IsOfNewerVersion(*newest.State))) return newest.State;
        Copy last = ReadCopy(Files::LastGood(_file));
        bool isSalvaged = newest.State && !last.IsWhole();
        // On a disk that can't be written the game starts all the same.
        Guarded("Keeping a damaged saved game", [&] { isSalvaged ? Files::KeepBroken(_file) : Files::SetAside(_file); });
        std::shared_ptr<T> state = isSalvaged ? newest.State : last.State;
        LogError(Format("{0} is damaged and is kept beside it: {1}", _file.string(),
            isSalvaged ? Format("{0} values are lost", newest.Lost)
            : state    ? "the last good one counts from now on"
                       : "there is no good copy, so it begins anew"));
        return state ? state : std::make_shared<T>();
    }

    bool CanNotSave() const { return Files::HasFailed(_file); } // the last attempt has failed

    void Save(const T& state) const { Files::Replace(_file, WriteJson(state)); }

    void SaveSoon(const T& state) const { Files::ReplaceSoon(_file, WriteJson(state)); } // serializes now, writes in the background

    const std::filesystem::path& Path() const { return _file; }

    // Returns null if the file is missing, or damaged in any way.
    static std::shared_ptr<T> Read(const std::filesystem::path& file) {
        Copy copy = ReadCopy(file);
        return copy.IsWhole() ? copy.State : nullptr;
    }

private:
    struct Copy {
        std::shared_ptr<T> State;
        int Lost = 0; // values that can't be read

        bool IsWhole() const { return State && Lost == 0; }
    };

    static Copy ReadCopy(const std::filesystem::path& file) {
        Copy copy;
        Guarded("Reading a saved game", [&] {
            if (Files::Length(file) > 0) copy.State = SalvageJson<T>(Files::Read(file), copy.Lost);
        });
        return copy;
    }

    std::filesystem::path _file;
};

} // namespace Vantor
