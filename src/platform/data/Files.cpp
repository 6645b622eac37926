#include "platform/data/Files.h"

#include "platform/base/Log.h"

#include <atomic>
#include <cerrno>
#include <condition_variable>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <fcntl.h>
#include <mutex>
#include <optional>
#include <set>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <thread>
#include <unistd.h>

namespace Vantor::Platform {

namespace fs = std::filesystem;

namespace {

fs::path DefaultPersistent() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return fs::path(data) / "vantor";
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : ".") / ".local/share/vantor";
}

struct Folders {
    fs::path Persistent = DefaultPersistent(), Shipped = "content";
};

Folders& UsedFolders() {
    static Folders folders;
    return folders;
}

fs::path Beside(const fs::path& file, std::string_view ending) { return fs::path(file) += ending; }

[[noreturn]] void ThrowFailed(const fs::path& file, std::string_view what) {
    throw Error(file.string() + " cannot be " + std::string(what) + ": " + std::strerror(errno));
}

class OpenFile {
public:
    OpenFile(const fs::path& file, int flags) : _number(::open(file.c_str(), flags | O_CLOEXEC, 0644)) {}

    OpenFile(const OpenFile&) = delete;

    ~OpenFile() {
        if (_number >= 0) ::close(_number);
    }

    explicit operator bool() const { return _number >= 0; }

    bool Write(std::string_view text) const {
        while (!text.empty()) {
            ssize_t written = ::write(_number, text.data(), text.size());
            if (written < 0 && errno != EINTR) return false;
            if (written > 0) text.remove_prefix(static_cast<size_t>(written));
        }
        return true;
    }

    ssize_t Read(char* into, size_t count) const { return ::read(_number, into, count); }

    bool Lock() const { return ::flock(_number, LOCK_EX | LOCK_NB) == 0; }

    bool Flush() const { return ::fsync(_number) == 0; }

    // Empty for a folder, pipe or device.
    std::optional<uintmax_t> LengthOfFile() const {
        struct stat about{};
        if (::fstat(_number, &about) != 0 || !S_ISREG(about.st_mode)) return {};
        return static_cast<uintmax_t>(about.st_size);
    }

private:
    int _number;
};

// Atomically gives a file a second name. Some phones' storage has no hard links; there the file is copied.
void AlsoName(const fs::path& file, const fs::path& name) {
    fs::path half = Beside(name, ".half");
    fs::remove(half);
    std::error_code noLinks;
    fs::create_hard_link(file, half, noLinks);
    if (noLinks) fs::copy_file(file, half);
    fs::rename(half, name);
}

void ReplaceNow(const fs::path& file, std::string_view text) {
    fs::create_directories(fs::absolute(file).parent_path());
    fs::path fresh = Beside(file, ".new");
    ::unlink(fresh.c_str()); // left by a crash, or a link that leads elsewhere
    try {
        OpenFile open(fresh, O_WRONLY | O_CREAT | O_EXCL);
        if (!open || !open.Write(text) || !open.Flush()) ThrowFailed(file, "written");
        if (fs::exists(file)) AlsoName(file, Files::LastGood(file));
        fs::rename(fresh, file);
    } catch (...) {
        std::error_code ignored;
        fs::remove(fresh, ignored); // a full disk needs the room
        throw;
    }
    OpenFile(fs::absolute(file).parent_path(), O_RDONLY).Flush(); // makes the renames durable
}

// The files whose last replacement failed.
class Failures {
public:
    void Set(const fs::path& file, bool hasFailed) {
        std::lock_guard lock(_mutex);
        if (hasFailed)
            _files.insert(file);
        else
            _files.erase(file);
    }

    bool Has(const fs::path& file) {
        std::lock_guard lock(_mutex);
        return _files.contains(file);
    }

private:
    std::mutex _mutex;
    std::set<fs::path> _files;
};

Failures& TheFailures() {
    static Failures& failures = *new Failures; // the writer's thread may outlive this file's statics
    return failures;
}

void ReplaceAndNote(const fs::path& file, std::string_view text) {
    try {
        ReplaceNow(file, text);
        TheFailures().Set(file, false);
    } catch (...) {
        TheFailures().Set(file, true);
        throw;
    }
}

// Writes files in their order on a background thread, because flushing one to disk takes two frames or more. On a slow disk only the last
// text of a file counts.
class Writer {
public:
    void Add(const fs::path& file, std::string text) {
        std::lock_guard lock(_mutex);
        if (!_isStarted) std::thread([this] { Run(); }).detach(); // if this fails, nothing is left waiting, or Finish would never return
        _isStarted = true;
        if (_waiting.size() > 1 && _waiting.back().first == file) // the first one is being written
            _waiting.back().second = std::move(text);
        else
            _waiting.emplace_back(file, std::move(text));
        _hasWork.notify_one();
    }

    void Finish() {
        std::unique_lock lock(_mutex);
        _isDone.wait(lock, [this] { return _waiting.empty(); });
    }

private:
    void Run() {
        std::unique_lock lock(_mutex);
        for (;;) {
            _hasWork.wait(lock, [this] { return !_waiting.empty(); });
            auto& [file, text] = _waiting.front(); // stays in place until it is written; adding more does not move it
            lock.unlock();
            Guarded("Writing a file", [&] { ReplaceAndNote(file, text); });
            lock.lock();
            _waiting.pop_front();
            if (_waiting.empty()) _isDone.notify_all();
        }
    }

    std::mutex _mutex;
    std::condition_variable _hasWork, _isDone;
    std::deque<std::pair<fs::path, std::string>> _waiting;
    bool _isStarted = false;
};

Writer& TheWriter() {
    static Writer& writer = *new Writer; // its thread may outlive this file's statics
    return writer;
}

std::atomic<uint64_t> handedOver = 0;

} // namespace

fs::path Files::Persistent() { return UsedFolders().Persistent; }

fs::path Files::Shipped() { return UsedFolders().Shipped; }

void Files::SetFolders(fs::path persistent, fs::path shipped) { UsedFolders() = {std::move(persistent), std::move(shipped)}; }

// Locks the folder itself, so no lock file is left behind. On a file system without locks the game is allowed to run.
bool Files::LockPersistent() {
    fs::create_directories(Persistent());
    static std::optional<OpenFile> folder;
    folder.emplace(Persistent(), O_RDONLY);
    return folder->Lock() || errno != EWOULDBLOCK;
}

std::string Files::Read(const fs::path& file) {
    OpenFile open(file, O_RDONLY | O_NONBLOCK); // opening a pipe would wait for a writer
    if (!open && errno == ENOENT) throw FileNotFound(file.string() + " is not there");
    if (!open) ThrowFailed(file, "opened");
    constexpr uintmax_t most = 256 << 20; // bytes; far more than any file of the game
    std::optional<uintmax_t> length = open.LengthOfFile();
    if (!length || *length > most) throw Error(file.string() + (length ? " is too large" : " is no ordinary file"));
    std::string text;
    text.resize(*length);
    size_t filled = 0;
    while (ssize_t count = open.Read(text.data() + filled, text.size() - filled)) {
        if (count < 0) ThrowFailed(file, "read");
        filled += static_cast<size_t>(count);
    }
    text.resize(filled);
    return text;
}

uintmax_t Files::Length(const fs::path& file) {
    std::error_code missing;
    uintmax_t length = fs::file_size(file, missing);
    return missing ? 0 : length;
}

void Files::Replace(const fs::path& file, std::string_view text) {
    ++handedOver;
    FinishReplacing();
    ReplaceAndNote(file, text);
}

void Files::ReplaceSoon(const fs::path& file, std::string text) {
    ++handedOver;
    TheWriter().Add(file, std::move(text));
}

bool Files::HasFailed(const fs::path& file) { return TheFailures().Has(file); }

uint64_t Files::Replacements() { return handedOver; }

void Files::FinishReplacing() { TheWriter().Finish(); }

fs::path Files::LastGood(const fs::path& file) { return Beside(file, ".last"); }

void Files::KeepBroken(const fs::path& file) {
    fs::path aside = Beside(file, ".broken");
    for (int i = 2; fs::exists(fs::symlink_status(aside)); ++i) aside = Beside(file, ".broken" + std::to_string(i));
    try {
        AlsoName(file, aside);
    } catch (const fs::filesystem_error&) { // it is a folder, or another user's file
        fs::rename(file, aside);
    }
}

void Files::SetAside(const fs::path& file) {
    if (!fs::exists(file)) return;
    KeepBroken(file);
    fs::path last = LastGood(file);
    if (fs::exists(last) && !fs::equivalent(last, file)) {
        AlsoName(last, file);
    } else { // there is no good copy
        fs::remove(file);
        fs::remove(last);
    }
}

} // namespace Vantor::Platform
