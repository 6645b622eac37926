/*
 * Draws the console's rows and keeps the list, the selection and the details text in step.
 * InitElement clones a row from the prefab, fills it and filters it by the current mode. A click
 * on the row leads to Select, which restores the previous row and shows the whole title and stack.
 * The toggle and clear buttons raise events for the owner to act on, whereas the errors-only
 * button is handled here.
 */
#include "ui/developer/UIDebugConsoleVisualiser.h"

#include "platform/base/Text.h"
#include "platform/ui/Layout.h"

namespace Vantor {

void UIConsoleLogElement::Init(LogElement element) {
    // Read before anything changes the size, since Unselect below sets the text to this value.
    _initialFontSize = _titleText->FontSize();
    _element = std::move(element);
    const std::string& title = _element.LogTitle;
    auto most = size_t(_maxCharacters);
    // The limit counts characters, not bytes. At 150, a title of 151 becomes 147 characters and
    // three dots. The subtraction is unsigned, so the limit must be at least 3.
    _titleText->SetText(CountCharacters(title) > most ? std::string(FirstCharacters(title, most - 3)) + "..." : title);
    GetObject().Get<Button>().Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
    Unselect();
}

Color UIConsoleLogElement::GetBackgroundColor(LogType type, bool selected) const {
    auto shown = [selected](Color color) { return selected ? color.WithAlpha(SelectedAlpha) : color; };
    switch (type) {
    case LogType::Error: return shown(_errorColor);
    case LogType::Assert: return shown(_assertionColor);
    case LogType::Warning: return shown(_warningColor);
    case LogType::Exception: return shown(_exceptionColor);
    // Plain lines have a selected colour of their own; the other kinds keep theirs and change its
    // alpha.
    case LogType::Log: return selected ? _selectedLogColor : _logColor;
    }
    return {1, 1, 1, 1};
}

void UIConsoleLogElement::Select() {
    _titleText->SetFontSize(_initialFontSize * 1.33f);
    _background->SetColor(GetBackgroundColor(Type(), true));
}

void UIConsoleLogElement::Unselect() {
    _titleText->SetFontSize(_initialFontSize);
    _background->SetColor(GetBackgroundColor(Type(), false));
}

void UIDebugConsoleVisualiser::Init() {
    // Old subscriptions go first, so that a second Init does not make one click count twice.
    for (const Ref<Button>& button : {_logToggle, _errorsOnlyToggle, _clearButton}) button->Clicked.Clear();
    _logToggle->Clicked.Subscribe(*this, [this] { ToggleClicked.Raise(); });
    _errorsOnlyToggle->Clicked.Subscribe(*this, &UIDebugConsoleVisualiser::SwitchNonErrors);
    _clearButton->Clicked.Subscribe(*this, [this] { ClearClicked.Raise(); });
}

void UIDebugConsoleVisualiser::SetOpened(bool isOpened) {
    _openedBase->SetActive(isOpened);
    // Brings the caption in line with the mode, which is kept while the console is closed.
    SetErrorsMode(_errorsOnly);
}

void UIDebugConsoleVisualiser::SetErrorsMode(bool newMode) {
    _errorsOnly = newMode;
    _errorsOnlyBtnText->SetText(_errorsOnly ? "ERRORS" : "ALL");
}

void UIDebugConsoleVisualiser::SwitchNonErrors() {
    SetErrorsMode(!_errorsOnly);
    for (const auto& row : _elements) Filter(*row);
    _scrollView->Content->SetAnchoredPosition({}); // a shorter list could lie out of sight
}

void UIDebugConsoleVisualiser::InitElement(LogElement element) {
    UIConsoleLogElement& row = Clone(*_logElementPrefab, &_scrollView->Content->GetObject());
    row.Init(std::move(element));
    row.Clicked.Subscribe(*this, [this, &row] { Select(row); });
    _elements.emplace_back(row);
    // A plain line that arrives in errors-only mode is added too, but stays hidden until the mode
    // changes.
    Filter(row);
}

void UIDebugConsoleVisualiser::RemoveFirst() {
    if (_elements.empty()) return;
    _elements.front()->GetObject().DestroyNow();
    _elements.erase(_elements.begin());
}

void UIDebugConsoleVisualiser::Clear() {
    while (!_elements.empty()) RemoveFirst();
    _detailsText->SetText("");
    _scrollView->Content->SetAnchoredPosition({});
}

void UIDebugConsoleVisualiser::Select(UIConsoleLogElement& selected) {
    if (_selected) _selected->Unselect();
    _selected = selected;
    selected.Select();
    _detailsText->SetText(selected.OutputTitle() + "\n\n" + selected.Stack());
}

void UIDebugConsoleVisualiser::ScrollAndSelect(int i) {
    // This also covers an empty list, and the index one past the end that
    // ScrollAndSelectFirstError passes when there is no error.
    if (i < 0 || i >= ElementsCount()) return;
    UIConsoleLogElement& row = *_elements[size_t(i)];
    Select(row);
    RebuildLayout(*_scrollView->Content); // new rows have no place yet
    const Rectangle& place = Rectangle::Of(row);
    // The first three rows leave the list at its start. Further down, a row at y -210 with height
    // 20 in a content of height 1000 gives (210 + 10) / 1000 = 0.22, so the view goes to 0.78.
    float progress = i < 3 ? 0 : (std::abs(place.AnchoredPosition().y) + place.Size().y / 2) / _scrollView->Content->Size().y;
    _scrollView->SetNormalized({0, 1 - Clamp01(progress)});
}

void UIDebugConsoleVisualiser::ScrollAndSelectFirstError() {
    ScrollAndSelect(int(std::ranges::find_if(_elements, [](const auto& row) { return IsError(row->Type()); }) - _elements.begin()));
}

} // namespace Vantor
