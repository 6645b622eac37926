#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "ui/developer/UIDebugConsoleVisualiser.h"

#include <deque>

namespace Vantor {

// Lists the log on the screen, across levels. Without the developer switch it stays hidden and does not listen.
class DebugConsoleVisualiserService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    static constexpr int MaxElements = 100;

    explicit DebugConsoleVisualiserService(UIDebugConsoleVisualiser& visualiser);

    void StartListen();
    void StopListen();
    void OnLogMessageReceive(std::string_view logString, std::string_view stackTrace, LogType type);
    void ToggleOpenLogs();
    void Clear();
    int CalcErrorsAmount() const;

    bool IsOpened() const { return _isOpened; }

    void OnAwake() override;

    void Destroy() override { StopListen(); }

    static void Describe(Describer<DebugConsoleVisualiserService>& type) {
        type.View<&DebugConsoleVisualiserService::IsOpened>().View<&DebugConsoleVisualiserService::CalcErrorsAmount>();
    }

private:
    bool HasRoom() const; // an error at the top of a full list is never pushed out
    void AddElement(LogElement logElement);
    void Plan(LogElement logElement);
    void InitPlanned();

    Ref<UIDebugConsoleVisualiser> _visualiser;
    std::deque<LogElement> _plannedElements; // received while the console is closed
    bool _isOpened = false, _listening = false;
};

} // namespace Vantor
