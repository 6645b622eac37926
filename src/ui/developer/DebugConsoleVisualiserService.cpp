/*
 * Feeds log lines to the on-screen console and decides which of them are kept. With the developer
 * switch on, OnAwake wires the toggle and clear buttons and starts listening. A line then goes
 * straight to the list while the console is open, or waits in _plannedElements until
 * ToggleOpenLogs moves the queue into the list. Listening stops when the open list has no room,
 * and Clear starts it again.
 */
#include "ui/developer/DebugConsoleVisualiserService.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/base/Log.h"

namespace Vantor {

DebugConsoleVisualiserService::DebugConsoleVisualiserService(UIDebugConsoleVisualiser& visualiser) : _visualiser(visualiser) {
    visualiser.SetActive(false);
}

void DebugConsoleVisualiserService::OnAwake() {
    if (!DeveloperSwitch::IsOn()) return;
    _visualiser->SetActive(true);
    _visualiser->Init();
    _visualiser->SetOpened(false);
    _visualiser->ToggleClicked.Subscribe(*this, &DebugConsoleVisualiserService::ToggleOpenLogs);
    _visualiser->ClearClicked.Subscribe(*this, &DebugConsoleVisualiserService::Clear);
    StartListen();
}

void DebugConsoleVisualiserService::StartListen() {
    // A second call changes nothing, so Clear may call this while the service still listens
    // without doubling the rows.
    if (std::exchange(_listening, true)) return;
    LogWritten().Subscribe(*this, [this](const LogLine& line) {
        OnLogMessageReceive(line.Text, line.Stack, line.Kind == LogKind::Error ? LogType::Error : LogType::Log);
    });
}

void DebugConsoleVisualiserService::StopListen() {
    LogWritten().Unsubscribe(*this);
    _listening = false;
}

void DebugConsoleVisualiserService::OnLogMessageReceive(std::string_view logString, std::string_view stackTrace, LogType type) {
    if (type == LogType::Warning || !_visualiser) return;
    LogElement element{std::string(logString), std::string(stackTrace), type};
    if (_isOpened) return HasRoom() ? AddElement(std::move(element)) : StopListen();
    Plan(std::move(element));
    if (IsError(type)) _visualiser->SetErrorToggleButton();
}

bool DebugConsoleVisualiserService::HasRoom() const {
    // With an error in front, 98 rows still have room and 99 do not. With another kind in front
    // there is room at any count, since AddElement can drop that row.
    return _visualiser->ElementsCount() < MaxElements - 1 || !IsError(_visualiser->GetElementType(0));
}

void DebugConsoleVisualiserService::AddElement(LogElement logElement) {
    if (_visualiser->ElementsCount() > MaxElements) _visualiser->RemoveFirst();
    _visualiser->InitElement(std::move(logElement));
}

// The queue is bounded by the same rule as the list: old messages go first, but an error at the front stays.
void DebugConsoleVisualiserService::Plan(LogElement logElement) {
    // With an error in front, a full queue of 300 refuses the new line; otherwise the oldest
    // leaves and the count stays at 300.
    if (std::ssize(_plannedElements) >= 3 * MaxElements) {
        if (IsError(_plannedElements.front().Type)) return;
        _plannedElements.pop_front();
    }
    _plannedElements.push_back(std::move(logElement));
}

void DebugConsoleVisualiserService::InitPlanned() {
    // The exchange empties the queue first; lines that find no room are dropped and not queued
    // again.
    for (LogElement& element : std::exchange(_plannedElements, {}))
        if (HasRoom()) AddElement(std::move(element));
}

void DebugConsoleVisualiserService::ToggleOpenLogs() {
    _isOpened = !_isOpened;
    _visualiser->SetOpened(_isOpened);
    if (!_isOpened) return;
    // The rows must exist before the first error among them can be sought and shown.
    InitPlanned();
    _visualiser->SetNormalToggleButton();
    _visualiser->ScrollAndSelectFirstError();
}

void DebugConsoleVisualiserService::Clear() {
    _visualiser->Clear();
    _plannedElements.clear();
    StartListen();
}

int DebugConsoleVisualiserService::CalcErrorsAmount() const {
    int errors = 0;
    for (int i = 0; i < _visualiser->ElementsCount(); ++i) errors += IsError(_visualiser->GetElementType(i));
    return errors;
}

} // namespace Vantor
