/*
 * Declares the on-screen log console: the kinds of log line, one row, and the view that holds the
 * list of rows. A line enters as a LogElement, becomes a UIConsoleLogElement and is kept in
 * _elements, where its position is the index that GetElementType and ScrollAndSelect take. IsError
 * is the shared test for what errors-only mode shows and which row is scrolled to.
 */
#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

enum class LogType { Error, Assert, Warning, Log, Exception };

// Assert does not count, so such rows are hidden in errors-only mode.
inline bool IsError(LogType type) { return type == LogType::Error || type == LogType::Exception; }

struct LogElement {
    std::string LogTitle, Stack;
    LogType Type = LogType::Log;
};

// One row of the console.
class UIConsoleLogElement final : public Component {
public:
    static constexpr float SelectedAlpha = 0.9f;

    Event<> Clicked;

    // Must run before Select or Unselect, which use the font size and the type that are stored
    // here.
    void Init(LogElement element);
    Color GetBackgroundColor(LogType type, bool selected) const;
    void Select();
    void Unselect();

    LogType Type() const { return _element.Type; }

    const std::string& OutputTitle() const { return _element.LogTitle; } // uncut

    const std::string& Stack() const { return _element.Stack; }

    static void Describe(Describer<UIConsoleLogElement>& type) {
        using Row = UIConsoleLogElement;
        type.Fields<&Row::_maxCharacters, &Row::_logColor, &Row::_warningColor, &Row::_errorColor, &Row::_exceptionColor,
            &Row::_assertionColor, &Row::_selectedLogColor, &Row::_titleText, &Row::_background>();
    }

private:
    // Longest title shown, in characters; the three dots of a cut title are counted in.
    int _maxCharacters = 150;
    // The default for a selected plain row has alpha 0, so its background disappears.
    Color _logColor{1, 1, 1, 1}, _warningColor{1, 0.92156863f, 0.015686275f, 1}, _errorColor{1, 0, 0, 1}, _exceptionColor{1, 0, 1, 1},
        _assertionColor{0.5f, 0.5f, 0.5f, 1}, _selectedLogColor{0, 0, 0, 0};
    Ref<Label> _titleText;
    Ref<Image> _background;
    LogElement _element;
    // Base for both sizes. Select uses 1.33 times this value, so 20 becomes 26.6, and selecting
    // twice does not enlarge the text again.
    float _initialFontSize = 0;
};

// The console's toggle, its list of rows and the details of the selected row. DebugConsoleVisualiserService drives it.
class UIDebugConsoleVisualiser final : public Component {
public:
    // Raised by the buttons that Init wires. The view neither opens nor clears itself on them; the
    // subscriber must call back.
    Event<> ToggleClicked, ClearClicked;

    void Init();
    void SetOpened(bool isOpened);
    // Sets the flag and the caption; the rows are filtered anew by SwitchNonErrors.
    void SetErrorsMode(bool newMode);
    void SwitchNonErrors();

    void InitElement(LogElement element); // adds the newest row
    void RemoveFirst();
    void Clear();

    void Select(UIConsoleLogElement& selected);
    void ScrollAndSelect(int i);
    void ScrollAndSelectFirstError();

    void SetErrorToggleButton() { _logToggleBackground->SetSprite(_errorToggleSprite); }

    void SetNormalToggleButton() { _logToggleBackground->SetSprite(_normalToggleSprite); }

    int ElementsCount() const { return int(_elements.size()); }

    // Throws std::out_of_range for a bad index, which includes 0 in an empty list, so look at
    // ElementsCount first.
    LogType GetElementType(int i) const { return _elements.at(size_t(i))->Type(); }

    static void Describe(Describer<UIDebugConsoleVisualiser>& type) {
        using View = UIDebugConsoleVisualiser;
        type.Fields<&View::_logElementPrefab, &View::_openedBase, &View::_detailsText, &View::_errorsOnlyBtnText, &View::_logToggle,
            &View::_errorsOnlyToggle, &View::_clearButton, &View::_logToggleBackground, &View::_errorToggleSprite,
            &View::_normalToggleSprite, &View::_scrollView>();
    }

private:
    // Hidden rows stay in _elements, so counts and indices do not depend on the mode.
    void Filter(UIConsoleLogElement& row) const { row.SetActive(IsError(row.Type()) || !_errorsOnly); }

    const UIConsoleLogElement* _logElementPrefab = nullptr;
    Ref<Object> _openedBase;
    Ref<Label> _detailsText, _errorsOnlyBtnText;
    Ref<Button> _logToggle, _errorsOnlyToggle, _clearButton;
    Ref<Image> _logToggleBackground;
    std::shared_ptr<const Sprite> _errorToggleSprite, _normalToggleSprite;
    Ref<ScrollView> _scrollView; // its content holds the rows
    std::vector<Ref<UIConsoleLogElement>> _elements; // oldest first
    Ref<UIConsoleLogElement> _selected;
    bool _errorsOnly = false;
};

} // namespace Vantor
