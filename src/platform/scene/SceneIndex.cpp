/*
 * Keeps one cached answer per queried type and renews it only when asked. Changes raise a common
 * count and stamp it on the component's class; an answer compares these stamps with the count it
 * last saw. Find first renews the full list, walking the tree if needed, and then the active list
 * that is drawn from it.
 */
#include "platform/scene/SceneIndex.h"

#include <algorithm>

namespace Vantor::Platform {

// Numbers are shared by all indexes, so a type has the same slot in each one's _answers.
int SceneIndex::NextQuestion() {
    static int number = 0;
    return number++;
}

void SceneIndex::Stamp(std::vector<uint32_t>& stamps, int kind) {
    if (stamps.size() <= static_cast<size_t>(kind)) stamps.resize(kind + 16);
    stamps[kind] = ++_now;
}

bool SceneIndex::HasChanged(const std::vector<uint32_t>& stamps, uint32_t since, const Question& question) {
    for (size_t kind = 0; kind < stamps.size(); ++kind) {
        if (stamps[kind] > since && question.MayBe(static_cast<int>(kind))) return true;
    }
    return false;
}

bool SceneIndex::Renew(Answer& answer, const Question& question) {
    if (answer.At == _now) return false;
    bool isStale = HasChanged(_changed, answer.At, question);
    // Noted even when nothing relevant changed, so the next check looks only at newer stamps.
    answer.At = _now;
    if (!isStale) return false;

    // A walk made for another question is used again if no class relevant here has changed since.
    if (HasChanged(_changed, _walkedAt, question)) {
        for (std::vector<Place>& places : _places) places.clear();
        _order = 0;
        for (const Object* root : _roots.Items()) Walk(*root);
        _walkedAt = _now;
    }
    _found.clear();
    int kinds = 0;
    for (const std::vector<Place>& places : _places) {
        // The first component answers for its whole class. It cannot be a destroyed one: MayBe has ruled out the classes that changed.
        if (places.empty() || !question.MayBe(static_cast<int>(&places - _places.data())) || !question.Is(places.front().Part)) continue;
        _found.insert(_found.end(), places.begin(), places.end());
        ++kinds;
    }
    // One class is already in walk order. Several are joined in blocks, such as 0, 3 and 1, and
    // need sorting to 0, 1, 3.
    if (kinds > 1) std::ranges::sort(_found, {}, &Place::Order);
    answer.Parts.clear();
    for (const Place& place : _found) answer.Parts.push_back(place.Part);
    // Zero makes RenewActive rebuild the active list from the new parts.
    answer.ActiveAt = 0;
    return true;
}

bool SceneIndex::RenewActive(Answer& answer, const Question& question) {
    if (answer.ActiveAt == _now) return false;
    bool isStale = answer.ActiveAt == 0 || HasChanged(_switched, answer.ActiveAt, question);
    answer.ActiveAt = _now;
    return isStale;
}

void SceneIndex::Walk(const Object& object) {
    for (Component* part : object._components.Items()) {
        size_t kind = part->_kind->Number;
        if (_places.size() <= kind) _places.resize(kind + 16);
        _places[kind].push_back({part, _order++});
    }
    for (const Object* child : object._children.Items()) Walk(*child);
}

} // namespace Vantor::Platform
