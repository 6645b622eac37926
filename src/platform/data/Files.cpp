#include "platform/data/Files.h"

#include "platform/base/Log.h"

#include <atomic>
#include <cerrno>
#include <condition_variable>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <fcntl.h>
#include <optional>
#include <sys/file.h>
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
    try {
        OpenFile open(fresh, O_WRONLY | O_CREAT | O_TRUNC);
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

// Writes files in their order on a background thread, because flushing one to disk takes two frames or more.
class Writer {
public:
    void Add(const fs::path& file, std::string text) {
        std::lock_guard lock(_mutex);
        if (!_isStarted) std::thread([this] { Run(); }).detach(); // if this fails, nothing is left waiting, or Finish would never return
        _isStarted = true;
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
            Guarded("Writing a file", [&] { ReplaceNow(file, text); });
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
    OpenFile open(file, O_RDONLY);
    if (!open && errno == ENOENT) throw FileNotFound(file.string() + " is not there");
    if (!open) ThrowFailed(file, "opened");
    std::string text;
    text.resize(Length(file));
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
    ReplaceNow(file, text);
}

void Files::ReplaceSoon(const fs::path& file, std::string text) {
    ++handedOver;
    TheWriter().Add(file, std::move(text));
}

uint64_t Files::Replacements() { return handedOver; }

void Files::FinishReplacing() { TheWriter().Finish(); }

fs::path Files::LastGood(const fs::path& file) { return Beside(file, ".last"); }

void Files::SetAside(const fs::path& file) {
    if (!fs::exists(file)) return;
    fs::path aside = Beside(file, ".broken");
    for (int i = 2; fs::exists(aside); ++i) aside = Beside(file, ".broken" + std::to_string(i));
    try {
        AlsoName(file, aside);
    } catch (const fs::filesystem_error&) { // it is a folder, or another user's file
        fs::rename(file, aside);
    }
    fs::path last = LastGood(file);
    if (fs::exists(last) && !fs::equivalent(last, file)) {
        AlsoName(last, file);
    } else { // there is no good copy
        fs::remove(file);
        fs::remove(last);
    }
}

} // namespace Vantor::Platform
