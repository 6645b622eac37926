#include "platform/base/Crash.h"

#include <array>
#include <atomic>
#include <climits>
#include <csignal>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <string_view>
#include <unistd.h>

namespace Vantor::Platform {

namespace {

struct DeadlySignal {
    int Number;
    std::string_view Line;
    struct sigaction Before{};
};

std::array<DeadlySignal, 5> deadlySignals{{
    {SIGSEGV, "Crashed: wrong memory\n"},
    {SIGBUS, "Crashed: memory that cannot be read\n"},
    {SIGFPE, "Crashed: a division by zero\n"},
    {SIGILL, "Crashed: an instruction that must not be reached\n"},
    {SIGABRT, "Crashed: aborted, by an error that nothing caught or by a library\n"},
}};

std::array<char, PATH_MAX> stackFile{};
std::array<char, 64 * 1024> spareStack; // a crash may come from a full stack

void WriteStack(int file, std::string_view line) {
    std::array<void*, 64> calls;
    [[maybe_unused]] ssize_t written = write(file, line.data(), line.size());
    backtrace_symbols_fd(calls.data(), backtrace(calls.data(), calls.size()), file);
}

// The process may be broken in any way here, so this calls only functions that allocate nothing.
void OnCrash(int number, siginfo_t* info, void*) {
    static std::atomic_flag isWriting;
    while (isWriting.test_and_set()) pause(); // another thread has crashed, too
    alarm(5); // ends the process if the stack itself can't be read
    for (const DeadlySignal& signal : deadlySignals) {
        if (signal.Number == number) {
            int file = open(stackFile.data(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
            WriteStack(STDERR_FILENO, signal.Line);
            if (file >= 0) WriteStack(file, signal.Line);
        }
        sigaction(signal.Number, &signal.Before, nullptr);
    }
    alarm(0);
    if (info->si_code <= 0) raise(number); // it was sent; a fault of the processor comes again by itself
}

} // namespace

void KeepStackOfCrash(const std::filesystem::path& file) {
    std::string path = std::filesystem::absolute(file).string();
    if (path.size() >= stackFile.size()) return;
    bool isSetUp = stackFile.front();
    std::memcpy(stackFile.data(), path.c_str(), path.size() + 1);
    if (isSetUp) return;

    void* first = nullptr;
    backtrace(&first, 1); // the first call loads a library
    stack_t spare{.ss_sp = spareStack.data(), .ss_flags = 0, .ss_size = spareStack.size()};
    sigaltstack(&spare, nullptr);
    struct sigaction action{};
    action.sa_sigaction = OnCrash;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    sigemptyset(&action.sa_mask);
    for (DeadlySignal& signal : deadlySignals) sigaction(signal.Number, &action, &signal.Before);
}

} // namespace Vantor::Platform
