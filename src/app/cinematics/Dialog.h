#pragma once

#include <algorithm>
#include <string>
#include <vector>

namespace Vantor {

struct DialogItem {
    std::string Name; // the speaker
    std::string Text;
    float TimeBetweenLetters = 0.03f; // seconds
    bool Progressive = true;
};

// The lines of one conversation. Content gives them as items, or as a text with one line `Speaker: "words"` for each.
struct DialogAsset {
    std::string Id = "Dialog";
    std::string DialogText;
    std::vector<DialogItem> Items;

    void ParseDialogText(); // replaces the items; a line without exactly one colon is dropped

    void AddDialogItem(std::string name, std::string text, float time, bool progressive) { // not used in this city
        Items.push_back({std::move(name), std::move(text), time, progressive});
    }
};

// A conversation and its current line.
class Dialog {
public:
    explicit Dialog(const DialogAsset& asset) : _asset(&asset) {} // it must outlive the dialog

    const std::string& Id() const { return _asset->Id; }

    const DialogItem& Current() const { return _asset->Items.at(_currentDialog); }

    bool IsCompleted() const { return _currentDialog + 1 >= _asset->Items.size(); }

    void MoveToNextDialog() { _currentDialog += !IsCompleted(); }

    void MoveToPreviousDialog() { _currentDialog -= _currentDialog > 0; }

private:
    const DialogAsset* _asset;
    size_t _currentDialog = 0;
};

} // namespace Vantor
